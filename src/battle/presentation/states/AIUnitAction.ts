import type { RoleEntity } from '../units/RoleEntity.ts';
import type { AIUnitState } from './AIUnitState.ts';

/** How a step goes on: it runs, it is done, or it ends the whole sequence. */
export const Step = { RUNNING: 0, DONE: 1, ABORT: 2 } as const;
export type Step = (typeof Step)[keyof typeof Step];

/** One step of what a figure does: a run, a strike. Times are battle milliseconds. */
export class AIUnitAction {
  protected mUnitState?: AIUnitState;

  getEntity(): RoleEntity | undefined {
    return this.mUnitState?.mEntity;
  }

  Init(state: AIUnitState) {
    this.mUnitState = state;
  }

  Update(_dt: number): Step {
    return Step.DONE;
  }

  OnEnter() {}
  OnExit() {}

  destroy() {
    this.mUnitState = undefined;
  }
}

/** A step that lasts for some time. */
export abstract class TimedAction extends AIUnitAction {
  protected duration = 0;

  override Update(dt: number): Step {
    this.duration -= dt;
    return this.duration <= 0 ? Step.DONE : Step.RUNNING;
  }

  override OnExit() {
    this.duration = 0;
  }
}
