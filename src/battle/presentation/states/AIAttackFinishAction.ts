/*
 * Closes an attack's sequence: it makes up for hits still owed, lets the figure finish, and
 * reports the action over after a short pause.
 */
import type { AbstractAction } from '../../simulation/actions/AbstractAction.ts';
import { TimedAction } from './AIUnitAction.ts';

const DURATION = 50;

/** Ends an attack: what has not landed lands now. */
export class AIAttackFinishAction extends TimedAction {
  private constructor(private readonly action: AbstractAction) {
    super();
  }

  static create(action: AbstractAction) {
    return new AIAttackFinishAction(action);
  }

  override OnEnter() {
    this.duration = DURATION;
    const { action } = this;
    // Both must hold for the hits to count as landed; otherwise they are carried out here, before
    // OnExit calls actionOver.
    if (!action.syncOver || !action.isTargetAllHandleOver()) action.execute();
    action.getActUnit()?.drawing.attackFinish();
  }

  override OnExit() {
    super.OnExit();
    this.action.actionOver();
  }
}
