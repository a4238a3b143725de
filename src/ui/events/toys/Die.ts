/*
 * Throws a die in a chain of shrinking leaps, each a timed pass whose end starts the next. The
 * face to land on is stored before the movement begins, and `settle` reads it, so a throw that is
 * cut short ends on the same face as one seen to its end. Cube and shadow are moved together from
 * one height.
 */
import { Group } from '../../../engine/components/Group.ts';
import { UiImage } from '../../../engine/components/UiImage.ts';
import { random } from '../../../engine/loop.ts';
import { registerSkinClass } from '../../../engine/skins/theme.ts';
import { Toy } from './Toy.ts';

const FACES = ['ev_die_1_png', 'ev_die_2_png', 'ev_die_3_png', 'ev_die_4_png', 'ev_die_5_png', 'ev_die_6_png'];
const SIZE = { width: 150, height: 162 };
const MIDDLE = { x: SIZE.width / 2, y: SIZE.height / 2 };
const SHADOW = { width: 130, height: 40, anchorOffsetX: 65, anchorOffsetY: 20, x: MIDDLE.x, y: SIZE.height - 14 };
/** It leaps, and bounces twice, lower each time. */
const LEAPS = [{ high: 190, ms: 520, turn: 400 }, { high: 64, ms: 300, turn: -150 }, { high: 18, ms: 170, turn: 0 }];
/** Milliseconds until another face shows in the air. */
const TUMBLE_MS = 70;
/** Height at which its shadow would be gone. */
const CEILING = 400;

/** A die of 150 × 162. It is thrown into the air, and lands on a face. */
export class Die extends Toy {
  readonly #shadow = this.addChild(Object.assign(new UiImage('ev_shade_png'), SHADOW, { touchEnabled: false }));
  readonly #cube = this.addChild(Object.assign(new Group(), { ...SIZE, anchorOffsetX: MIDDLE.x, anchorOffsetY: MIDDLE.y, ...MIDDLE }));
  #face = 1;

  constructor() {
    super();
    Object.assign(this, SIZE);
    // all of them are at hand when it tumbles
    for (const face of FACES) this.#cube.addChild(Object.assign(new UiImage(face), { touchEnabled: false }));
    this.#turnUp(1);
  }

  /** What it shows: 1 to 6. */
  get face(): number {
    return this.#face;
  }

  set face(value: number) {
    this.#face = value;
    this.#turnUp(value);
  }

  throwTo(face: number): Promise<boolean> {
    this.#face = face;
    return this.play((done) => this.#leap(0, done));
  }

  protected override settle(): void {
    this.face = this.#face;
    this.#hover(0, 0);
  }

  #leap(count: number, done: () => void) {
    const leap = LEAPS[count];
    // Past the last entry of LEAPS the chain ends, and `done` lets the toy settle.
    if (!leap) {
      done();
      return;
    }
    const { high, ms, turn } = leap;
    const isLast = count === LEAPS.length - 1;
    let tumbled = -1;
    this.pass(ms, (at) => {
      // The height is a parabola, 0 at both ends and full in the middle: the first leap is 190
      // high at 0.5. The turn runs down to 0, so each leap lands upright.
      this.#hover(4 * at * (1 - at) * high, turn * (1 - at));
      // The first leap of 520 ms counts from 0 to 7, and each new count draws a random face.
      // Starting `tumbled` at -1 makes the very first step draw one, too.
      const tumbles = Math.floor((at * ms) / TUMBLE_MS);
      // The last, low leap already shows the stored face, so the picture doesn't jump when the die
      // settles.
      if (isLast) this.#turnUp(this.#face);
      else if (tumbles !== tumbled) this.#turnUp(1 + Math.floor(random() * FACES.length));
      tumbled = tumbles;
    }, () => this.#leap(count + 1, done));
  }

  #turnUp(face: number) {
    for (const [i, picture] of this.#cube.children.entries()) picture.visible = i === face - 1;
  }

  #hover(high: number, rotation: number) {
    Object.assign(this.#cube, { y: MIDDLE.y - high, rotation });
    // At a height of 190 the shadow has 1 - 190 / 400 = 0.525 of its size and opacity.
    const scale = 1 - high / CEILING;
    Object.assign(this.#shadow, { scaleX: scale, scaleY: scale, alpha: scale });
  }
}

registerSkinClass('Die', Die);
