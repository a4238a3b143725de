import type { Texture } from './Texture.ts';
import { shownTexture, TextureView } from './TextureView.ts';

/** Shows a texture, without a look at resources. It takes no touches unless told to. */
export class Bitmap extends TextureView {
  constructor(texture?: Texture) {
    super();
    this[shownTexture] = texture;
  }

  get texture(): Texture | undefined {
    return this[shownTexture];
  }

  set texture(value: Texture | undefined) {
    this[shownTexture] = value;
  }
}
