import { Group } from '../../../engine/components/Group.ts';
import { Rect } from '../../../engine/components/Rect.ts';
import { UiImage } from '../../../engine/components/UiImage.ts';

const SIZE = { width: 720, height: 236 };
const OPEN_MS = 90;
const GROUND = { ...SIZE, fillColor: 0x17100b, fillAlpha: 0.78 };
const EDGE = { width: SIZE.width, height: 4, fillColor: 0xffd45f };
const GLOW = { width: 620, height: 420, anchorOffsetX: 310, anchorOffsetY: 210, x: 154, y: SIZE.height / 2, blendMode: 'add' as const, alpha: 0.45 };
const LINE = { width: 420, blendMode: 'add' as const };
/** Of the lines of light that rush through it: height, strength, thickness, where each begins, pixels a millisecond. */
const LINES = [
  [10, 0.35, 6, 0, 1.8], [33, 0.83, 15, 283, 2.9], [56, 0.51, 9, 566, 2.2], [79, 0.35, 18, 849, 3.3], [102, 0.83, 12, 1132, 2.6],
  [125, 0.67, 6, 1415, 1.8], [148, 0.51, 15, 138, 2.9], [171, 0.35, 9, 421, 2.2], [194, 0.67, 18, 704, 3.3],
] as const;
const ROUND = SIZE.width + 2 * LINE.width;

/** A dark band that opens behind a cut-in from the left; mirrored, for one from the right. */
export class CutinBand extends Group {
  readonly #lines: UiImage[];

  constructor() {
    super();
    Object.assign(this, SIZE, { anchorOffsetX: SIZE.width / 2, anchorOffsetY: SIZE.height / 2, scaleY: 0, touchEnabled: false, touchChildren: false });
    this.addChild(Object.assign(new Rect(), GROUND));
    this.addChild(Object.assign(new UiImage('com_img_light_png'), GLOW));
    this.#lines = LINES.map(([y, alpha, height]) => this.addChild(Object.assign(new UiImage('kit_img_spark_png'), LINE, { y, alpha, height })));
    for (const y of [0, SIZE.height - EDGE.height]) this.addChild(Object.assign(new Rect(), EDGE, { y }));
  }

  /** After so many milliseconds; `closed` goes from 0 to 1 while it leaves. */
  show(ms: number, closed: number): void {
    this.scaleY = Math.min(1, ms / OPEN_MS) * (1 - closed);
    this.#lines.forEach((line, i) => {
      const [, , , from, speed] = LINES[i];
      line.x = ((from + ms * speed) % ROUND) - LINE.width;
    });
  }
}
