import type { Texture } from './Texture.ts';
import { EngineObject } from './Dispatcher.ts';
import { DisplayObject } from './DisplayObject.ts';

/** A frame animation, whose picture has the same name with "_png". The animation itself is called "ani". */
export interface ClipFile {
  mc: Record<string, {
    /** Frames a second. */
    rate: number;
    /** First and last frame, counted from 0 as they are played: a picture that holds for 3 counts as 3. */
    labels?: Record<string, [number, number]>;
    /** Name of the picture, place of its upper left corner, number of frames that it holds. */
    frames: [string, number, number, number][];
  }>;
  /** Where each picture lies in the file: x, y, width, height. */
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
