/*
 * Moves its owner to a point over a given time; a new moveTo replaces a way still under way and
 * starts from the present place.
 */
import type { Point } from '../../../engine/display/space.ts';
import { Behavior } from '../../../framework/behaviors/Behavior.ts';
import { math } from '../../../framework/data/math.ts';

/** Moves a display, such as the lead character's. */
export class Walk extends Behavior {
  private way?: { start: Point; end: Point; duration: number; used: number };

  moveTo(end: Point, duration: number) {
    const { x, y } = this.$owner;
    this.way = { start: { x, y }, end, duration, used: 0 };
  }

  update(dt: number) {
    const { way } = this;
    if (!way || !this.isEnabled) return;
    way.used += dt;
    const { start, end, duration, used } = way;
    // Exactly 1 at the end, also for a duration of 0, so the last step hits the end and clears the
    // way.
    const share = used < duration ? used / duration : 1;
    math.Lerp(start.x, start.y, end.x, end.y, share, this.$owner);
    if (share === 1) this.way = undefined;
  }
}
