/*
 * Moves a figure to a point while its walk animation loops, and puts it back to idle on leaving.
 */
import type { Point } from '../../../engine/display/space.ts';
import { TimedAction } from './AIUnitAction.ts';
import type { AIUnitState } from './AIUnitState.ts';

/** Runs to a point. */
export class AIUnitMoveAction extends TimedAction {
  private constructor(private readonly point: Point, private readonly time: number) {
    super();
  }

  static create(state: AIUnitState, point: Point, duration: number) {
    const action = new AIUnitMoveAction(point, duration);
    action.Init(state);
    return action;
  }

  override OnEnter() {
    // The countdown and the figure's move get the same time, so the step is done when the run is.
    // The time is kept in a field of its own because duration is used up.
    this.duration = this.time;
    this.getEntity()?.playAction('walk', true);
    this.getEntity()?.moveTo(this.point, this.time);
  }

  override OnExit() {
    super.OnExit();
    this.getEntity()?.playAction('idle', true);
  }
}
