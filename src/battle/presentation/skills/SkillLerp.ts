import type { Point } from '../../../engine/display/space.ts';
import { math } from '../../../framework/data/math.ts';
import { utils } from '../../../core/utils.ts';

/** Something that flies. */
export interface Flying extends Point {
  rotation: number;
}

/** Brings what flies to its place on a path. */
export abstract class SkillPath {
  /** Turns the display into its direction of flight. */
  trace = false;
  /** Added to that direction. */
  traceDiffAngle = 0;
  protected previous?: Point;

  constructor(protected readonly display: Flying) {}

  /** From 0 at the start to 1 at the end. */
  abstract set factor(share: number);

  /** Answers whether it could turn: a direction takes two places. */
  protected turn() {
    const { x, y } = this.display;
    const { previous } = this;
    this.previous = { x, y };
    if (!this.trace || !previous) return false;
    this.display.rotation = utils.aimTarget(previous, this.previous) + this.traceDiffAngle;
    return true;
  }
}

/** A straight path. */
export class SkillLerp extends SkillPath {
  private isTurned = false;

  constructor(display: Flying, private readonly start: Point, private readonly end: Point) {
    super(display);
  }

  set factor(share: number) {
    const { start, end } = this;
    math.Lerp(start.x, start.y, end.x, end.y, share, this.display);
    if (!this.isTurned) this.isTurned = this.turn();
  }
}
