import { DOMAdapter, ImageSource, Rectangle, Texture } from 'pixi.js';
import { free } from '../display/Texture.ts';
import { onReset } from '../reset.ts';

/** Canvases grow in steps, so that a text that changes finds room in the one it has. */
const STEP = 32;
/** Real pixels of the longest side. Phones refuse pictures above 4096, so longer texts are drawn coarser. */
const LONGEST = 4096 - STEP;
/** Real pixels of texts that nobody shows now: those of the last few windows, which open again without drawing any. */
const MOST_IDLE = 3_000_000;

/** All labels that say the same in the same way show one picture. */
interface Drawn {
  look: string;
  texture: Texture;
  users: number;
}

const known = new Map<string, Drawn>();
/** Without a label, the longest unused first. */
const idle = new Set<Drawn>();
let idlePixels = 0;

const roundUp = (length: number) => Math.ceil(length / STEP) * STEP;
const pixelsOf = ({ texture: { source } }: Drawn) => source.pixelWidth * source.pixelHeight;

function create(width: number, height: number, resolution: number) {
  const canvas = DOMAdapter.get().createCanvas(width, height);
  const source = new ImageSource({ resource: canvas as HTMLCanvasElement, resolution });
  return new Texture({ source, frame: new Rectangle(0, 0, source.width, source.height), dynamic: true });
}

function leaveIdle(drawn: Drawn) {
  if (idle.delete(drawn)) idlePixels -= pixelsOf(drawn);
}

function drop(drawn: Drawn) {
  leaveIdle(drawn);
  if (known.get(drawn.look) === drawn) known.delete(drawn.look);
  free(drawn.texture);
}

/** Fonts or the window's pixels have changed: what was drawn until now is of no use to others. */
export function forgetTexts() {
  for (const drawn of idle) drop(drawn);
  known.clear();
}

/** The picture of a label's text. */
export class TextPicture {
  #drawn: Drawn | undefined;

  get texture() {
    return this.#drawn?.texture ?? Texture.EMPTY;
  }

  /**
   * Shows the text that looks so, in stage pixels; `wanted` is how many real ones each should have. It is painted only
   * where no label has shown the same lately.
   */
  draw(look: string, width: number, height: number, wanted: number, paint: (context: CanvasRenderingContext2D) => void) {
    const there = known.get(look);
    if (there) {
      leaveIdle(there);
      there.users++;
      this.giveBack();
      this.#drawn = there;
      return;
    }
    const resolution = Math.min(wanted, LONGEST / Math.max(width, height));
    const drawn = this.#canvasFor(roundUp(width * resolution), roundUp(height * resolution), resolution);
    drawn.look = look;
    known.set(look, drawn);
    const { texture } = drawn;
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
    const drawn = this.#drawn;
    this.#drawn = undefined;
    if (!drawn || --drawn.users) return;
    if (known.get(drawn.look) !== drawn) return drop(drawn);
    idle.add(drawn);
    idlePixels += pixelsOf(drawn);
    for (const oldest of idle) {
      if (idlePixels <= MOST_IDLE) break;
      drop(oldest);
    }
  }

  /** The one that the label has, if it fits and nobody else shows it: times change each second. */
  #canvasFor(width: number, height: number, resolution: number): Drawn {
    const mine = this.#drawn;
    const held = mine?.texture.source;
    const fits = held?.resolution === resolution && held.pixelWidth >= width && held.pixelHeight >= height;
    // a label that once held a page of text doesn't keep that much for a word
    if (mine?.users === 1 && fits && held.pixelWidth * held.pixelHeight <= 4 * width * height) {
      if (known.get(mine.look) === mine) known.delete(mine.look);
      return mine;
    }
    this.giveBack();
    return (this.#drawn = { look: '', texture: create(width, height, resolution), users: 1 });
  }
}

onReset(forgetTexts);
