/*
 * Uncovers a card by drawing a thick line along a fixed zigzag and using that line as the mask of
 * the face, which lies above the foil. A scratch first covers the card, fills the face and marks
 * the card open, then moves the coin and finally lets the last flakes fall. `settle` turns the
 * open flag into what is seen, for a covered card as for an uncovered one.
 */
import { Emitter, type ParticleLook } from '../../../engine/animation/Emitter.ts';
import { Shape } from '../../../engine/display/Shape.ts';
import { UiImage } from '../../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../../engine/skins/theme.ts';
import type { AwardEntry } from '../../../core/items/Item.ts';
import { CardFace } from './CardFace.ts';
import { Toy } from './Toy.ts';

const SIZE = { width: 156, height: 208 };
const COIN = { width: 84, height: 84, anchorOffsetX: 42, anchorOffsetY: 42, touchEnabled: false, visible: false };
/** The coin's way to and fro over the foil. */
const WAY = [[20, 40], [132, 22], [24, 78], [138, 62], [18, 120], [140, 104], [20, 162], [140, 146], [36, 196], [142, 186]] as const;
const STROKE = 46;
const SCRATCH_MS = 1100;
/** The rest of the foil bursts off, and its flakes fall. */
const REST_MS = 260;
const FLAKES: ParticleLook = {
  width: 7, height: 4, colours: [0xd3dae0, 0xeef2f5, 0x9ba7b1], ms: [300, 620], speed: [40, 170], angle: [10, 170], gravity: 500,
};

/** A card under silver foil, which a coin scratches off. */
export class ScratchCard extends Toy {
  readonly #foil = Object.assign(new UiImage('ev_img_foil_png'), SIZE);
  /** The face lies above the foil, and is seen where the coin has been. */
  readonly #face = new CardFace();
  readonly #strokes = new Shape();
  readonly #flakes = new Emitter();
  readonly #coin = Object.assign(new UiImage('good_coin_png'), COIN);
  #isOpen = false;

  constructor() {
    super();
    Object.assign(this, SIZE);
    for (const part of [this.#foil, this.#face, this.#strokes, this.#flakes, this.#coin]) this.addChild(part);
    this.settle();
  }

  get isOpen(): boolean {
    return this.#isOpen;
  }

  /** Under whole foil again. */
  cover(): void {
    // The running scratch must end before the flag is cleared: its own settling still shows the
    // open card, and the second `settle` lays the foil over it.
    this.skip();
    this.#isOpen = false;
    this.settle();
  }

  /** An award, or a number, comes to light. */
  scratch(hidden: AwardEntry | number): Promise<boolean> {
    this.cover();
    if (typeof hidden === 'number') this.#face.showNumber(hidden);
    else this.#face.show(hidden);
    // Set before the movement, so that a scratch cut short settles with the whole face showing.
    this.#isOpen = true;
    return this.play((done) => {
      this.#strokes.line(STROKE, 0xffffff);
      this.#strokes.moveTo(...WAY[0]);
      // The line has only its starting point yet, so the face becomes visible bit by bit as
      // `#moveCoin` lengthens it.
      this.#face.mask = this.#strokes;
      this.#face.visible = this.#coin.visible = true;
      this.pass(SCRATCH_MS, (at) => this.#moveCoin(at), () => {
        // Called while the movement still runs: it drops the mask, the coin and the foil at once.
        // The empty pass after it holds back the answer for 260 ms while the flakes fall.
        this.settle();
        for (const x of [20, 78, 136]) this.#flakes.emit(FLAKES, 8, x, SIZE.height / 2);
        this.pass(REST_MS, () => {}, done);
      });
    });
  }

  protected override settle(): void {
    this.#strokes.clear();
    this.#face.mask = undefined;
    this.#face.visible = this.#isOpen;
    this.#coin.visible = false;
    this.#foil.visible = !this.#isOpen;
  }

  #moveCoin(at: number) {
    const way = at * (WAY.length - 1);
    // At 1 the way is 9, the last point, which has no next one. The limit of 8 keeps `from + 1`
    // within the ten points, and the remainder of 1 gives the end of the last stretch. At 0.5 the
    // way is 4.5, halfway from (18, 120) to (140, 104): (79, 112).
    const from = Math.min(Math.floor(way), WAY.length - 2);
    const [x, y] = [0, 1].map((axis) => WAY[from][axis] + (WAY[from + 1][axis] - WAY[from][axis]) * (way - from));
    this.#strokes.lineTo(x, y);
    Object.assign(this.#coin, { x, y, rotation: (x / SIZE.width) * 40 });
    this.#flakes.emit(FLAKES, 2, x, y);
  }
}

registerSkinClass('ScratchCard', ScratchCard);
