import type { AbstractAction } from '../actions/AbstractAction.ts';
import { ActionType } from '../actions/ActionType.ts';
import type { AIUnit } from '../units/AIUnit.ts';
import { battlefield } from '../battlefield.ts';
import { BuffObserver } from '../buffs/BuffObserver.ts';

/** One unit's turn. */
export class PersonalRound {
  constructor(private readonly unit: AIUnit) {}

  /** The unit's action: an empty one when it can't act, none when its skill finds no target. */
  fire(): AbstractAction | undefined {
    const { unit } = this;
    if (!unit.getUsualSkill()) return undefined;
    if (unit.isDead()) {
      unit.notifyBuffObservers(BuffObserver.BUFF_PERSONAL_ROUND_BEFORE);
      unit.notifyBuffObservers(BuffObserver.BUFF_PERSONAL_ROUND_AFTER);
      return undefined;
    }
    battlefield.drawing.turnBegins(unit);
    unit.enterPersonalRound();
    unit.logPersonInfo();
    if (!unit.isCanFire()) return unit.actionFire(ActionType.EMPTY);
    return unit.releaseSkill() ? unit.actionFire(unit.getActionType()) : undefined;
  }

  /** Whether the unit strikes again. Asking spends one of its pursuits. */
  follow() {
    return this.unit.follow();
  }

  pursuit(): AbstractAction | undefined {
    const { unit } = this;
    if (!unit.isCanFire() || !unit.releaseSkill()) return undefined;
    const action = unit.actionFire(unit.getActionType());
    action.isPursuit = true;
    return action;
  }
}
