import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import type { Group } from '../../engine/components/Group.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { Point } from '../../engine/display/space.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';
import { HeroUtils } from '../HeroUtils.ts';
import { arm } from './Role.ts';

/**
 * Somebody who walks on a map that many share: their figure with what they wear in `heroGrp`, standing on the object's place.
 * Maps derive from it and say which way they take.
 */
export abstract class MapFigure<T = any> extends ListRow<T> {
  declare heroGrp: Group;
  /** Where the figure goes, the next point first, and the ms for each. */
  steps: Point[] = [];
  moveTime = 0;
  animator: SpineAnimator | undefined;
  #scale = 1;

  /** Without a row of "skin_base" the figure is there, but unseen. */
  dress(looks: Readonly<Record<number, number>> = {}, scale = 1): void {
    this.#scale = scale;
    this.animator = HeroUtils.addHeroAnimator(this.heroGrp, this.animator, looks[AppearanceKind.SKIN] ?? 0, scale);
    // on the floor of its group
    Object.assign(this.animator ?? {}, { x: this.heroGrp.width / 2, y: this.heroGrp.height });
    arm(this.animator, looks[AppearanceKind.WEAPON]);
  }

  undress(): void {
    HeroUtils.removeHeroAnimator(this.animator);
    this.animator = undefined;
  }

  /** Does something over and over; what it does already goes on. */
  act(action: string): void {
    if (this.animator && this.animator.action !== action) this.animator.play(action, true);
  }

  /** Figures look to the left by themselves. */
  turnTo(x: number): void {
    if (this.animator) this.animator.scaleX = this.getWalkScaleX(x);
  }

  getWalkScaleX(x: number): number {
    return x > this.x ? -this.#scale : this.#scale;
  }

  /** Walks straight to a place, then stops. */
  protected go(to: Point, ms: number, onStep?: () => void): void {
    stopTweens(this);
    this.act('walk');
    this.turnTo(to.x);
    tween<Point>(this, { onStep }).to({ x: to.x, y: to.y }, ms).call(() => this.arrived());
  }

  /** Overridable: the figure has come to the end of its way. */
  protected arrived(): void {
    this.stop();
  }

  stop(): void {
    stopTweens(this);
    this.act('idle');
    this.steps = [];
    this.moveTime = 0;
  }
}
