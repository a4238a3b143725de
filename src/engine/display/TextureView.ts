import { NineSliceSprite, Sprite, Texture as PixiTexture } from 'pixi.js';
import { DisplayObject } from './DisplayObject.ts';
import { naturalHeight, naturalWidth, own, paint } from './own.ts';
import { type Box, type Texture, textureGone, type TextureUser } from './Texture.ts';

/** What a view shows: the texture, as long as it is alive. */
export const shownTexture = Symbol('shownTexture');
/** Whether a view was given a texture that has been destroyed since. */
export const textureIsGone = Symbol('textureIsGone');

/** What shows a texture: whole, cut at its box, or with corners that keep their size. */
export abstract class TextureView extends DisplayObject implements TextureUser {
  readonly #sprite: Sprite;
  #sliced: NineSliceSprite | undefined;
  /** The part of the texture that is left when it is cut. */
  #cut: PixiTexture | undefined;
  #texture: Texture | undefined;
  /** What the sprite holds: after a change the old one, which has to live until the next painting. */
  #painted: Texture | undefined;
  #scale9Grid: Box | undefined;
  #fill: 'scale' | 'clip' = 'scale';

  constructor() {
    const sprite = new Sprite(PixiTexture.EMPTY);
    super(sprite);
    this.#sprite = sprite;
  }

  /** The middle part, in pixels of the picture: what lies around it keeps its size. */
  get scale9Grid(): Box | undefined {
    return this.#scale9Grid;
  }

  /** Skins write "x,y,width,height". */
  set scale9Grid(value: Box | string | undefined) {
    if (typeof value === 'string') {
      const [x = 0, y = 0, width = 0, height = 0] = value.split(',').map(Number);
      value = { x, y, width, height };
    }
    this.#scale9Grid = value;
    this[own].markLook();
  }

  /** "clip" keeps the picture's size and cuts it at the box. */
  get fill(): 'scale' | 'clip' {
    return this.#fill;
  }

  set fill(value: 'scale' | 'clip') {
    this.#fill = value;
    this[own].markLook();
  }

  [textureGone]() {
    this[own].view.renderable = false;
    this[own].markSize();
  }

  override [naturalWidth]() {
    return this[shownTexture]?.width ?? 0;
  }

  override [naturalHeight]() {
    return this[shownTexture]?.height ?? 0;
  }

  override [paint](width: number, height: number) {
    const texture = this[shownTexture];
    const record = this[own];
    if (this.#painted !== this.#texture) this.#painted?.removeUser(this);
    this.#painted = this.#texture;
    const sprite = texture && this.#scale9Grid ? this.#slice(texture, this.#scale9Grid, width, height) : this.#sprite;
    record.replaceView(sprite);
    // one that cuts others isn't drawn itself
    sprite.renderable = Boolean(texture) && !record.cuts.length;
    if (!texture) return;
    if (sprite === this.#sliced) record.stretch(1, 1);
    else if (this.#fill === 'clip') {
      this.#sprite.texture = this.#cutTo(texture, Math.min(width, texture.width), Math.min(height, texture.height));
      record.stretch(1, 1);
    } else {
      this.#sprite.texture = texture.pixi;
      record.stretch(width / texture.width, height / texture.height);
    }
  }

  protected override enteredStage() {
    super.enteredStage();
    // off the stage nobody told
    if (this[textureIsGone]) this[textureGone]();
    this[shownTexture]?.addUser(this);
  }

  protected override leftStage() {
    super.leftStage();
    this.#texture?.removeUser(this);
    this.#painted?.removeUser(this);
    this.#dropCut();
  }

  get [shownTexture](): Texture | undefined {
    return this.#texture?.alive ? this.#texture : undefined;
  }

  set [shownTexture](value: Texture | undefined) {
    if (this.#texture === value) return;
    if (this.#texture !== this.#painted) this.#texture?.removeUser(this);
    this.#texture = value;
    if (this.stage) this[shownTexture]?.addUser(this);
    this[own].markSize();
  }

  get [textureIsGone]() {
    return this.#texture?.alive === false;
  }

  #slice({ pixi }: Texture, { x, y, width: middle, height: centre }: Box, width: number, height: number) {
    this.#sliced ??= new NineSliceSprite(pixi);
    return Object.assign(this.#sliced, {
      texture: pixi,
      leftWidth: x,
      topHeight: y,
      rightWidth: pixi.width - x - middle,
      bottomHeight: pixi.height - y - centre,
      width,
      height,
    });
  }

  #cutTo({ pixi }: Texture, width: number, height: number) {
    if (this.#cut?.source !== pixi.source) this.#dropCut();
    this.#cut ??= new PixiTexture({ source: pixi.source, frame: pixi.frame.clone(), dynamic: true });
    Object.assign(this.#cut.frame, { x: pixi.frame.x, y: pixi.frame.y, width, height });
    this.#cut.update();
    return this.#cut;
  }

  #dropCut() {
    if (!this.#cut) return;
    this.#sprite.texture = PixiTexture.EMPTY;
    this.#cut.destroy();
    this.#cut = undefined;
    this[own].markLook();
  }
}
