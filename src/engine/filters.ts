import type { EngineObject } from './Dispatcher.ts';

export declare abstract class Filter extends EngineObject {}
export declare class ColorMatrixFilter extends Filter {
  constructor(matrix: readonly number[]);
}
export declare class ShaderFilter extends Filter {
  constructor(fragment: string, uniforms: Record<string, number>);
  readonly uniforms: Record<string, number>;
}
