import type { AbstractAction } from './AbstractAction.ts';
import { ActionType } from './ActionType.ts';
import { AttackAction, MechaAttackAction } from './AttackAction.ts';
import { EmptyAction } from './EmptyAction.ts';

export function createActionByType(type: number): AbstractAction {
  switch (type) {
    case ActionType.ATTACK: return new AttackAction(type);
    case ActionType.MECHA: return new MechaAttackAction(type);
    default: return new EmptyAction(type);
  }
}
