import type { Filter as PixiFilter } from 'pixi.js';
import { ColorMatrixFilter as PixiColorMatrixFilter } from 'pixi.js';
import { EngineObject } from './Dispatcher.ts';
import { own } from './own.ts';

/** Changes how an object is drawn, not how it is touched. One filter may sit on many objects. */
export abstract class Filter extends EngineObject {
  abstract readonly [own]: PixiFilter;
}

/**
 * Four rows (red, green, blue, alpha out) of red, green, blue, alpha in and an offset from 0 to
 * 255, for colours that are not multiplied by alpha.
 */
export class ColorMatrixFilter extends Filter {
  readonly [own] = new PixiColorMatrixFilter();

  constructor(matrix: readonly number[]) {
    super();
    this[own].matrix = matrix.map((value, i) => (i % 5 === 4 ? value / 255 : value)) as PixiColorMatrixFilter['matrix'];
  }
}

/** A fragment shader whose coordinates run from 0 to 1 over the object's own texture. */
export class ShaderFilter extends Filter {
  readonly [own]: PixiFilter = new PixiColorMatrixFilter();

  constructor(readonly fragment: string, readonly uniforms: Record<string, number>) {
    super();
  }
}
