import { DOMAdapter, ImageSource, Rectangle, Texture } from 'pixi.js';

/** Canvases grow in steps, so that a text that changes finds room in the one it has. */
const STEP = 32;
/** Real pixels of the longest side. Phones refuse pictures above 4096, so longer texts are drawn coarser. */
const LONGEST = 4096 - STEP;

const roundUp = (length: number) => Math.ceil(length / STEP) * STEP;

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
      this.destroy();
      const canvas = DOMAdapter.get().createCanvas(realWidth, realHeight);
      const source = new ImageSource({ resource: canvas as HTMLCanvasElement, resolution });
      this.#texture = new Texture({ source, frame: new Rectangle(0, 0, width, height), dynamic: true });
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

  destroy() {
    this.#texture?.destroy(true);
    this.#texture = undefined;
  }
}
