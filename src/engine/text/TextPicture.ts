import { DOMAdapter, ImageSource, Rectangle, Texture } from 'pixi.js';
import { ObjectPool } from '../ObjectPool.ts';
import { onReset } from '../reset.ts';

/** Canvases grow in steps, so that a text that changes finds room in the one it has. */
const STEP = 32;
/** Real pixels of the longest side. Phones refuse pictures above 4096, so longer texts are drawn coarser. */
const LONGEST = 4096 - STEP;

/** Frames that a canvas is kept for the next label when its own has left: lists change rows all the time. */
const KEPT = 60;

/** Canvases without a label, by size. */
const spare = new Map<string, ObjectPool<Texture>>();

const roundUp = (length: number) => Math.ceil(length / STEP) * STEP;

function spareOf(width: number, height: number, resolution: number) {
  const size = `${width} ${height} ${resolution}`;
  let pool = spare.get(size);
  if (!pool) {
    spare.set(size, (pool = new ObjectPool(KEPT)));
    pool.onDispose = (textures) => textures.forEach((texture) => texture.destroy(true));
  }
  return pool;
}

function create(width: number, height: number, resolution: number) {
  const canvas = DOMAdapter.get().createCanvas(width, height);
  const source = new ImageSource({ resource: canvas as HTMLCanvasElement, resolution });
  return new Texture({ source, frame: new Rectangle(0, 0, source.width, source.height), dynamic: true });
}

/** A canvas and its texture, used again for each new text of a label. */
export class TextPicture {
  #texture: Texture | undefined;

  get texture() {
    return this.#texture ?? Texture.EMPTY;
  }

  /** Draws on a clean canvas of that size in stage pixels; `wanted` is how many real ones each should have. */
  draw(width: number, height: number, wanted: number, paint: (context: CanvasRenderingContext2D) => void) {
    const resolution = Math.min(wanted, LONGEST / Math.max(width, height));
    const realWidth = roundUp(width * resolution);
    const realHeight = roundUp(height * resolution);
    const held = this.#texture?.source;
    const fits = held?.resolution === resolution && held.pixelWidth >= realWidth && held.pixelHeight >= realHeight;
    // a label that once held a page of text doesn't keep that much for a word
    if (!fits || held.pixelWidth * held.pixelHeight > 4 * realWidth * realHeight) {
      this.giveBack();
      this.#texture = spareOf(realWidth, realHeight, resolution).pop() ?? create(realWidth, realHeight, resolution);
    }
    const texture = this.#texture!;
    const canvas = texture.source.resource as HTMLCanvasElement;
    const context = canvas.getContext('2d')!;
    context.setTransform(1, 0, 0, 1, 0, 0);
    context.clearRect(0, 0, canvas.width, canvas.height);
    context.scale(resolution, resolution);
    paint(context);
    Object.assign(texture.frame, { width, height });
    texture.source.update();
    texture.update();
  }

  /** The label needs no picture any more. */
  giveBack() {
    const texture = this.#texture;
    if (!texture) return;
    this.#texture = undefined;
    const { pixelWidth, pixelHeight, resolution } = texture.source;
    spareOf(pixelWidth, pixelHeight, resolution).push(texture);
  }
}

onReset(() => {
  for (const pool of spare.values()) pool.dispose();
  spare.clear();
});
