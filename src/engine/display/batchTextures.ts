import { BatchTextureArray } from 'pixi.js';

/** So many textures a batch draws before it forgets the old ones. */
const MOST_REMEMBERED = 2000;

/**
 * Batches are used again in each frame, and keep the number of every texture that they have ever drawn. Each text that
 * changes is a new one: without this, hours of battle would leave megabytes.
 */
export function forgetDrawnTextures(): void {
  const { clear } = BatchTextureArray.prototype;
  const drawn = new WeakMap<BatchTextureArray, number>();
  BatchTextureArray.prototype.clear = function () {
    const sum = (drawn.get(this) ?? 0) + this.count;
    clear.call(this);
    const isFull = sum > MOST_REMEMBERED;
    if (isFull) this.ids = Object.create(null);
    drawn.set(this, isFull ? 0 : sum);
  };
}
