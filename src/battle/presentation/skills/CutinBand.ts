import { Group } from '../../../engine/components/Group.ts';
import { UiImage } from '../../../engine/components/UiImage.ts';

/** Of the player's side, and of the enemies'. */
export const PLATES = ['zd_img_cutin_png', 'zd_img_cutin_foe_png'] as const;
const WIDTH = 364;
/** Wide screens show what lies beside the field: the plate begins at their edge. */
const BESIDE = 300;
const STRETCHED = { width: WIDTH + BESIDE, scale9Grid: { x: 2, y: 2, width: 24, height: 164 } };
const HEIGHT = 168;
/** The picture of who acts stands out above the plate. */
const RISES = 72;
/** How far its slanting end reaches at the height of the bubbles. */
const REACH = 344;
const OPEN_MS = 80;
const LINE = { width: 200, blendMode: 'add' as const, alpha: 0 };
/** How long a line of light takes from the screen's edge to the slanting end. */
const RUSH_MS = 240;
/** Of each of them: height, thickness, strength, when it sets off. */
const LINES = [[20, 10, 0.8, 40], [118, 14, 1, 90], [62, 8, 0.6, 170], [138, 8, 0.7, 250], [34, 12, 0.8, 310]] as const;

/** The plate behind a cut-in, which comes from the left edge of the screen. That of an enemy is red, and mirrored. */
export class CutinBand extends Group {
  static readonly #shown = new Set<CutinBand>();
  readonly #isEnemy: boolean;
  readonly #plate: UiImage;
  readonly #lines: UiImage[];

  constructor(isEnemy: boolean, stageWidth: number) {
    super();
    this.#isEnemy = isEnemy;
    Object.assign(this, { touchEnabled: false, touchChildren: false }, isEnemy && { x: stageWidth, scaleX: -1 });
    this.#plate = this.addChild(Object.assign(new UiImage(PLATES[Number(isEnemy)]), STRETCHED));
    this.#lines = LINES.map(([y, height]) => this.addChild(Object.assign(new UiImage('kit_img_spark_png'), LINE, { y, height })));
  }

  static get isShown(): boolean {
    return CutinBand.#shown.size > 0;
  }

  /** How far from their side's edge of the field a cut-in covers what lies at this height. */
  static reachAt(isEnemy: boolean, top: number, bottom: number): number {
    for (const band of CutinBand.#shown) {
      if (band.#isEnemy === isEnemy && top < band.y + HEIGHT && bottom > band.y - RISES) return REACH;
    }
    return 0;
  }

  protected override enteredStage(): void {
    super.enteredStage();
    CutinBand.#shown.add(this);
  }

  protected override leftStage(): void {
    super.leftStage();
    CutinBand.#shown.delete(this);
  }

  /** After so many milliseconds. */
  show(ms: number): void {
    this.#plate.x = -BESIDE - WIDTH * (1 - Math.min(1, ms / OPEN_MS));
    this.#lines.forEach((line, i) => {
      const [, , strength, after] = LINES[i];
      const way = Math.min(1, Math.max(0, (ms - after) / RUSH_MS));
      line.x = way * WIDTH - LINE.width;
      line.alpha = strength * Math.sin(way * Math.PI);
    });
  }
}
