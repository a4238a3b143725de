import { Container as View, Sprite } from 'pixi.js';
import { DisplayObject } from '../display/DisplayObject.ts';
import { naturalHeight, naturalWidth, own, paint } from '../display/own.ts';
import { type PictureFont, resources } from '../resources/resources.ts';
import { type Texture, textureGone, type TextureUser } from '../display/Texture.ts';

/** A "..._fnt" resource. The picture lies beside it. */
export interface FontFile {
  file: string;
  lineHeight: number;
  /** By character: place in the picture (x, y, w, h), where it stands in the line (offset x, y), width of its step. */
  chars: Record<string, [number, number, number, number, number, number, number]>;
}

/** A character of the text, with the place of its picture. */
interface Glyph { x: number; y: number; texture: Texture }

/** Text in a font made of pictures. A character that the font lacks takes no room. */
export class FontLabel extends DisplayObject implements TextureUser {
  readonly #view: View;
  #text = '';
  #font: string | PictureFont | undefined;
  #loaded: PictureFont | undefined;
  #letterSpacing = 0;
  #lineSpacing = 0;

  constructor() {
    const view = new View();
    super(view);
    this.#view = view;
    this.touchEnabled = true;
  }

  get text(): string {
    return this.#text;
  }

  set text(value: string | number | undefined) {
    const text = String(value ?? '');
    if (text === this.#text) return;
    this.#text = text;
    this[own].markSize();
  }

  /** A resource key or the loaded font. */
  get font(): string | object | undefined {
    return this.#font;
  }

  set font(value: string | object | undefined) {
    if (value === this.#font) return;
    this.#font = value as string | PictureFont | undefined;
    this.#setLoaded(typeof value === 'string' ? resources.get(value) : value);
    if (this.stage) this.#load();
  }

  /** Between two characters; may be negative. */
  get letterSpacing(): number {
    return this.#letterSpacing;
  }

  set letterSpacing(value: number) {
    this.#letterSpacing = value;
    this[own].markSize();
  }

  get lineSpacing(): number {
    return this.#lineSpacing;
  }

  set lineSpacing(value: number) {
    this.#lineSpacing = value;
    this[own].markSize();
  }

  [textureGone]() {
    this.#loaded = undefined;
    this.#view.removeChildren();
    this[own].markSize();
  }

  protected override enteredStage() {
    super.enteredStage();
    // off the stage nobody told
    if (this.#loaded?.texture.alive === false) this[textureGone]();
    this.#loaded?.texture.addUser(this);
    this.#load();
  }

  protected override leftStage() {
    super.leftStage();
    this.#loaded?.texture.removeUser(this);
  }

  override [naturalWidth]() {
    return this.#layOut().width;
  }

  override [naturalHeight]() {
    return this.#layOut().height;
  }

  override [paint](width: number, height: number) {
    const text = this.#layOut();
    this[own].stretch(width / (text.width || width || 1), height / (text.height || height || 1));
    const sprites = this.#view.children as Sprite[];
    text.glyphs.forEach(({ x, y, texture }, i) => {
      const sprite = sprites[i] ?? this.#view.addChild(new Sprite());
      sprite.texture = texture.pixi;
      sprite.position.set(x, y);
    });
    for (const sprite of sprites.slice(text.glyphs.length)) sprite.destroy();
  }

  #load() {
    const font = this.#font;
    if (typeof font !== 'string' || this.#loaded) return;
    void resources.load(font).then((loaded) => {
      if (this.#font === font) this.#setLoaded(loaded);
    });
  }

  #setLoaded(font: PictureFont | undefined) {
    if (this.#loaded === font) return;
    this.#loaded?.texture.removeUser(this);
    this.#loaded = font;
    if (this.stage) font?.texture.addUser(this);
    this[own].markSize();
  }

  #layOut() {
    const glyphs: Glyph[] = [];
    let width = 0;
    const font = this.#loaded;
    if (!font?.texture.alive || !this.#text) return { glyphs, width: 0, height: 0 };
    const lines = this.#text.split(/\r?\n/);
    lines.forEach((line, row) => {
      let x = 0;
      for (const character of line) {
        const glyph = font.chars[character];
        if (!glyph) continue;
        const [left, top, wide, high, offsetX, offsetY, step] = glyph;
        const y = row * (font.lineHeight + this.#lineSpacing) + offsetY;
        glyphs.push({ x: x + offsetX, y, texture: font.texture.area({ x: left, y: top, width: wide, height: high }) });
        x += step + this.#letterSpacing;
      }
      width = Math.max(width, x - this.#letterSpacing);
    });
    return { glyphs, width, height: lines.length * (font.lineHeight + this.#lineSpacing) - this.#lineSpacing };
  }
}
