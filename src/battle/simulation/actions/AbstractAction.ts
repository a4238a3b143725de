import type { AIUnit } from '../units/AIUnit.ts';
import { BuffObserver } from '../buffs/BuffObserver.ts';
import { NodeData } from '../NodeData.ts';
import type { AttackTarget } from './AttackTarget.ts';

/**
 * One action of a fight. The round machine enters it, updates it every battle tick until it is done,
 * and leaves it. Afterwards it is empty: strikes that the display still sends are ignored.
 */
export abstract class AbstractAction {
  protected actUnit?: AIUnit;
  protected targets: AttackTarget[] = [];
  isPursuit = false;
  /** The hits have been made all at once, or need not be any more. */
  syncOver = false;
  /** The display has finished. */
  protected isActionOver = false;
  /** Battle milliseconds after which the hits land without the display. */
  totalTime?: number;

  constructor(readonly type: number) {}

  init(unit: AIUnit) {
    this.actUnit = unit;
  }

  enter() {}

  /** Whether the action is done. */
  abstract Update(dt: number): boolean;

  exit() {
    const unit = this.actUnit;
    if (unit && !this.isPursuit) {
      unit.notifyEffectUpdate(NodeData.ofActionAfter(this, unit));
      unit.notifyBuffObservers(BuffObserver.BUFF_SKILL_AFTER);
    }
    this.totalTime = 0;
    this.clear();
  }

  private clear() {
    const unit = this.actUnit;
    if (unit && !this.isPursuit) unit.quitPersonalRound();
    this.actUnit = undefined;
    this.targets = [];
  }

  // for the display

  /** Lands all hits that are still open. */
  execute() {}

  /** Lands the hit on one unit. */
  execSingleTarget(_uid: string | number) {}

  /** The action has been shown to its end. */
  actionOver() {
    this.isActionOver = true;
  }

  isTargetAllHandleOver() {
    return this.targets.every((target) => target.completed);
  }

  getActUnit() {
    return this.actUnit;
  }

  getTargets(): readonly AttackTarget[] {
    return this.targets;
  }

  getTarget(uid: string | number) {
    return this.targets.find((target) => target.getPasUnit().getInfo().uid === String(uid));
  }

  /** Damage of all hits. */
  getTotalOutput() {
    let total = 0;
    for (const target of this.targets) total += target.getDamage();
    return total;
  }
}
