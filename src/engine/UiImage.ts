import type { Box } from './Bitmap.ts';
import type { Texture } from './Texture.ts';
import { DisplayObject } from './DisplayObject.ts';

export declare class UiImage extends DisplayObject {
  constructor(source?: string | Texture);
  /** A key, "sheet#frame" or a texture. */
  source: string | Texture | undefined;
  readonly texture: Texture | undefined;
  scale9Grid: Box | undefined;
  fill: 'scale' | 'clip';
}
