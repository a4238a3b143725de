/*
 * Carries a figure along a straight way in even steps: moveTo records start, target and duration
 * and sets renderDirty, and render places the owner by the share of time used.
 */
import type { Point } from '../../../engine/display/space.ts';
import { math } from '../../../framework/data/math.ts';
import { Entity } from '../Entity.ts';
import type { RoleEntity } from './RoleEntity.ts';

/** Moves a figure from where it is to a point. */
export class Transform extends Entity {
  private start: Point = { x: 0, y: 0 };
  private target: Point = { x: 0, y: 0 };
  private time = 0;
  private total = 0;

  private constructor(private readonly $owner: RoleEntity) {
    super();
  }

  static create(owner: RoleEntity) {
    return new Transform(owner);
  }

  moveTo(point: Point, duration: number) {
    const { x, y } = this.$owner;
    this.start = { x, y };
    this.target = point;
    this.time = 0;
    this.total = duration;
    this.renderDirty = true;
  }

  /** The figure stays where it is. */
  stop() {
    this.renderDirty = false;
  }

  render(dt: number) {
    this.time += dt;
    // Checked before the division below, so a duration of 0 lands on the target at the first
    // render. The end sets the exact target, never a share above 1.
    if (this.time >= this.total) {
      this.stop();
      this.$owner.pos(this.target);
      return;
    }
    const { start, target } = this;
    math.Lerp(start.x, start.y, target.x, target.y, this.time / this.total, this.$owner);
  }
}
