/*
 * Lets a figure fall and reports the state ended half a second later.
 */
import type { RoleEntity } from '../units/RoleEntity.ts';
import { AIUnitState, StateType } from './AIUnitState.ts';

const DURATION = 500;

/** Falls, and is gone. */
export class AIUnitDeadState extends AIUnitState {
  private delay = DURATION;

  static Create(entity: RoleEntity) {
    return new AIUnitDeadState(entity, StateType.DIE);
  }

  override OnEnter() {
    super.OnEnter();
    this.delay = DURATION;
    this.mEntity.falls();
  }

  override Update(dt: number) {
    // Once the delay has run out nothing is counted any more, so ended() is called just once for
    // each fall.
    if (this.delay <= 0) return;
    this.delay -= dt;
    if (this.delay <= 0) this.ended();
  }
}
