import type { AbstractAction } from '../actions/AbstractAction.ts';
import { ActionType } from '../actions/ActionType.ts';
import { createActionByType } from '../actions/createActionByType.ts';
import type { AIUnit } from '../units/AIUnit.ts';
import type { UnitArray } from '../armies/UnitArray.ts';
import { battlefield } from '../battlefield.ts';
import { BuffObserver } from '../buffs/BuffObserver.ts';
import { FightConst } from '../FightConst.ts';
import { NodeData } from '../NodeData.ts';
import { PersonalRound } from './PersonalRound.ts';

/** The natural rounds of one fight, each with a turn for every unit. */
export class NaturalRound {
  /** Whose turn it was last: it may strike again. */
  private attacker?: PersonalRound;
  /** The turns left in the running round; none between two rounds. */
  private queue?: PersonalRound[];

  constructor(private readonly offensive: UnitArray, private readonly defensive: UnitArray) {}

  /** The next action of the fight, or none when it is over. */
  turnNextAction(): AbstractAction | undefined {
    if (!this.queue) {
      this.begin();
      return createActionByType(ActionType.START);
    }
    if (!this.queue.length) {
      this.end();
      return createActionByType(ActionType.EMPTY);
    }
    if (this.offensive.isAllDead() || this.defensive.isAllDead()) return undefined;
    const again = this.attacker?.follow() ? this.attacker.pursuit() : undefined;
    if (again) return again;
    this.attacker = this.queue.shift()!;
    return this.attacker.fire() ?? createActionByType(ActionType.EMPTY);
  }

  private begin() {
    battlefield.drawing.roundBegins();
    this.queue = this.turnOrder().map((unit) => new PersonalRound(unit));
    this.notify(NodeData.ofNaturalRoundBegin());
  }

  private end() {
    this.queue = undefined;
    battlefield.drawing.roundEnds();
    this.notify(NodeData.ofNaturalRoundEnd());
    this.offensive.notifyBuffObservers(BuffObserver.BUFF_NATURAL_ROUND);
    this.defensive.notifyBuffObservers(BuffObserver.BUFF_NATURAL_ROUND);
  }

  private notify(node: NodeData) {
    this.offensive.allUnitsNotify(node);
    this.defensive.allUnitsNotify(node);
  }

  /** Heroes in pairs, by their rank in the armies' lists and not by position; then the mechas. */
  private turnOrder() {
    const order: (AIUnit | undefined)[] = [];
    for (let i = 0; i < FightConst.POS_SIZE; i++)
      order.push(this.offensive.getHeroUnit(i), this.defensive.getHeroUnit(i));
    order.push(this.offensive.getMechaUnit(), this.defensive.getMechaUnit());
    return order.filter((unit) => unit !== undefined);
  }
}
