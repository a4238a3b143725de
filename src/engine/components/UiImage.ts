import { uiHooks } from '../hooks.ts';
import { after } from '../loop.ts';
import { resources } from '../resources/resources.ts';
import { Texture } from '../display/Texture.ts';
import { shownTexture, textureIsGone, TextureView } from '../display/TextureView.ts';

/** Shows a picture by its key. It asks for it when it is on the stage and its parents are known. */
export class UiImage extends TextureView {
  #source: string | Texture | undefined;
  /** What was asked for and has not arrived. */
  #awaited: string | undefined;

  constructor(source?: string | Texture) {
    super();
    this.touchEnabled = true;
    this.source = source;
  }

  /** A key, "sheet#frame" or a texture; an unknown one shows nothing. */
  get source(): string | Texture | undefined {
    return this.#source;
  }

  set source(value: string | Texture | undefined) {
    if (value === this.#source && !this[textureIsGone]) return;
    this.#source = value;
    this.#awaited = undefined;
    // what is loaded already has its size at once, also off the stage
    this[shownTexture] = value instanceof Texture ? value : value ? loaded(value) : undefined;
    if (this.stage) this.#fetch();
  }

  get texture(): Texture | undefined {
    return this[shownTexture];
  }

  protected override enteredStage() {
    this.#fetch();
    super.enteredStage();
  }

  #fetch() {
    const source = this.#source;
    if (!source || source instanceof Texture || this.#awaited === source) return;
    this.#awaited = source;
    uiHooks.fetchAsset(source, this, (texture) => {
      // a late picture of an older source
      if (this.#awaited !== source) return;
      this.#awaited = undefined;
      this[shownTexture] = texture;
      const pause = texture ? undefined : resources.pauseBefore(source);
      if (pause) after(pause, () => this.#fetchAgain(source));
    });
  }

  /** The line had lost it. */
  #fetchAgain(source: string) {
    if (this.stage && this.#source === source && !this.texture) this.#fetch();
  }
}

function loaded(name: string): Texture | undefined {
  const value = resources.get(name);
  return value instanceof Texture ? value : undefined;
}
