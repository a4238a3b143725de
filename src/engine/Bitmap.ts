import type { Texture } from './Texture.ts';
import { DisplayObject } from './DisplayObject.ts';

export interface Box { x: number; y: number; width: number; height: number }

export declare class Bitmap extends DisplayObject {
  constructor(texture?: Texture);
  texture: Texture | undefined;
  scale9Grid: Box | undefined;
}
