import { ImageSource, Rectangle, Texture as PixiTexture, TextureSource, TextureStyle } from 'pixi.js';
import { EngineObject } from '../Dispatcher.ts';

/** A part of a picture. */
export interface Box { x: number; y: number; width: number; height: number }

/** What the browser can draw; without a browser its size is enough. */
export type Picture = ImageBitmap | HTMLImageElement | HTMLCanvasElement | OffscreenCanvas;

/**
 * Icons up to this size are often drawn much smaller: smaller copies keep their lines smooth. Larger pictures,
 * sheets among them, have none: panels are squeezed in one direction, and would blur in the other.
 */
const LARGEST_ICON = 256;

/** The texture was destroyed: draw nothing from here on. */
export const textureGone = Symbol('textureGone');

/** An object on the stage that draws a texture. */
export interface TextureUser { [textureGone](): void }

/** A picture in memory, or an area of one; once destroyed, whatever shows it draws nothing. */
export class Texture extends EngineObject {
  /** For the engine's own drawing: use it only while the texture is alive. */
  readonly pixi: PixiTexture;
  readonly #users = new Set<TextureUser>();
  readonly #areas = new Map<string, Texture>();

  private constructor(source: TextureSource, private readonly place?: Box) {
    super();
    const frame = place && new Rectangle(place.x, place.y, place.width, place.height);
    this.pixi = new PixiTexture({ source, frame });
  }

  /** A picture may have more or fewer pixels than it is wide on the stage. */
  static from(picture: Picture, width = picture.width) {
    const autoGenerateMipmaps = Math.max(picture.width, picture.height) <= LARGEST_ICON;
    return new Texture(new ImageSource({ resource: picture, resolution: picture.width / width, autoGenerateMipmaps }));
  }

  /** What the renderer has drawn. */
  static drawn(source: TextureSource) {
    return new Texture(source);
  }

  /** Nothing but a size, for where nothing is drawn. */
  static blank(width: number, height: number) {
    return new Texture(new TextureSource({ width, height }));
  }

  get width() {
    return this.pixi.width;
  }

  get height() {
    return this.pixi.height;
  }

  get alive() {
    return !this.pixi.destroyed;
  }

  /** How many objects on the stage draw it or an area of it. */
  get users() {
    let count = this.#users.size;
    for (const area of this.#areas.values()) count += area.users;
    return count;
  }

  /** A part of this picture, which lives as long as the whole. Equal areas are one texture. */
  area({ x, y, width, height }: Box): Texture {
    const key = `${x},${y},${width},${height}`;
    let part = this.#areas.get(key);
    if (!part?.alive) {
      const { x: left, y: top } = this.place ?? { x: 0, y: 0 };
      part = new Texture(this.pixi.source, { x: left + x, y: top + y, width, height });
      this.#areas.set(key, part);
    }
    return part;
  }

  addUser(user: TextureUser) {
    this.#users.add(user);
  }

  removeUser(user: TextureUser) {
    this.#users.delete(user);
  }

  /** Frees the picture, and with it its areas. */
  destroy() {
    if (!this.alive) return;
    for (const area of this.#areas.values()) area.destroy();
    for (const user of this.#users) user[textureGone]();
    this.#users.clear();
    if (this.place) this.pixi.destroy();
    else free(this.pixi);
  }
}

/**
 * Frees a picture with its memory. PixiJS stops drawing for good at one that has lost its source or its style, and whoever
 * showed it may be drawn before their next painting, in a photograph for one: until then it is an empty picture.
 */
export function free(texture: PixiTexture) {
  const { source } = texture;
  texture.destroy();
  source.destroy();
  source.style = new TextureStyle();
}
