import { Graphics } from 'pixi.js';
import { colourFrom } from '../display/colours.ts';
import { DisplayObject } from '../display/DisplayObject.ts';
import { own, paint } from '../display/own.ts';

/** A filled box. */
export class Rect extends DisplayObject {
  readonly #graphics: Graphics;
  #fillColor = 0;
  #fillAlpha = 1;
  #corner = 0;

  constructor() {
    const graphics = new Graphics();
    super(graphics);
    this.#graphics = graphics;
    this.touchEnabled = true;
  }

  get fillColor(): number {
    return this.#fillColor;
  }

  set fillColor(value: number | string) {
    const colour = colourFrom(value) ?? this.#fillColor;
    if (colour === this.#fillColor) return;
    this.#fillColor = colour;
    this[own].markLook();
  }

  get fillAlpha(): number {
    return this.#fillAlpha;
  }

  set fillAlpha(value: number) {
    if (value === this.#fillAlpha) return;
    this.#fillAlpha = value;
    this[own].markLook();
  }

  /** Radius of the corners. */
  get corner(): number {
    return this.#corner;
  }

  set corner(value: number) {
    if (value === this.#corner) return;
    this.#corner = value;
    this[own].markLook();
  }

  override [paint](width: number, height: number) {
    const graphics = this.#graphics.clear();
    if (!(width > 0 && height > 0)) return;
    if (this.#corner) graphics.roundRect(0, 0, width, height, this.#corner);
    else graphics.rect(0, 0, width, height);
    graphics.fill({ color: this.#fillColor, alpha: this.#fillAlpha });
  }
}
