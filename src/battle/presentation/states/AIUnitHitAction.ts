/*
 * Times a hurt apart from its animation, so that play() can show it again without making it last
 * longer.
 */
import { AIConfig } from '../../simulation/FightConst.ts';
import { TimedAction } from './AIUnitAction.ts';

const CUT = 200;

/** Is hurt. */
export class AIUnitHitAction extends TimedAction {
  override OnEnter() {
    this.duration = AIConfig.PLAY_ANIM_TIME - CUT;
  }

  get left() {
    return this.duration;
  }

  play() {
    this.getEntity()?.playAction('hurt', false);
  }
}
