import type { Texture } from './Texture.ts';
import { EngineObject } from './Dispatcher.ts';
import { DisplayObject } from './DisplayObject.ts';

export interface ClipFile {
  mc: Record<string, { rate: number; labels?: Record<string, [number, number]>; frames: [string, number, number, number][] }>;
  res: Record<string, [number, number, number, number]>;
}

export declare class SpriteSheet extends EngineObject {
  constructor(texture: Texture);
  dispose(): void;
}
export declare class ClipData extends EngineObject {
  constructor(clip: ClipFile['mc'][string], res: ClipFile['res'], sheet: SpriteSheet);
  sheet: SpriteSheet;
}
export declare class ClipFactory extends EngineObject {
  constructor(json?: ClipFile, texture?: Texture);
  cacheOn: boolean;
  clipData(name: string): ClipData | undefined;
  clearCache(): void;
  dispose(): void;
}
export declare class Clip extends DisplayObject {
  constructor(data?: ClipData);
  data: ClipData | undefined;
  frameRate: number;
  readonly isPlaying: boolean;
  play(times?: number): void;
  playFrom(label: string, times?: number): void;
  stop(): void;
}
