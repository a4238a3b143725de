import type { AbstractAction } from '../../simulation/actions/AbstractAction.ts';
import type { RoleEntity } from '../units/RoleEntity.ts';
import { type AIUnitAction, Step } from './AIUnitAction.ts';

export const StateType = { STAND: 'STAND', DIE: 'Die' } as const;
export type StateType = (typeof StateType)[keyof typeof StateType];

/** What a figure is about: a sequence of steps, one after the other. */
export abstract class AIUnitState {
  mIsEnter = false;
  protected mAction: AIUnitAction[] = [];
  protected mIndex = 0;

  constructor(readonly mEntity: RoleEntity, readonly mType: StateType) {}

  OnEnter() {
    this.mIsEnter = true;
    this.mIndex = 0;
    this.mAction[0]?.OnEnter();
  }

  OnExit() {
    this.mIsEnter = false;
    this.leave(this.mAction[this.mIndex]);
  }

  /** In battle milliseconds. */
  Update(dt: number) {
    const step = this.mAction[this.mIndex];
    const result = step ? step.Update(dt) : Step.ABORT;
    if (result === Step.RUNNING) return;
    if (result === Step.DONE) {
      this.leave(step);
      const next = this.mAction[++this.mIndex];
      next?.OnEnter();
      if (next) return;
    }
    this.ended();
  }

  /** Shows a hit, and answers how long that still takes. */
  PlayHit() {
    return 0;
  }

  playAtk(_action: AbstractAction) {}

  protected ended() {
    this.mEntity.stateEndEvent(this.mType);
  }

  protected leave(step: AIUnitAction | undefined) {
    step?.OnExit();
    step?.destroy();
  }
}
