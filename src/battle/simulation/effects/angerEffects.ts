/*
 * Effects that give or take anger when an event sets them off. `PassiveEffect.update` checks
 * trigger and condition and finds the targets before `effect` runs; each change goes through
 * `changeAnger`, whose record keeps the change in `ca`, and `processor` shows the records
 * together.
 */
import type { AIUnit } from '../units/AIUnit.ts';
import type { EffectTargetVo } from '../displayRecords.ts';
import type { NodeData } from '../NodeData.ts';
import { parts } from '../skills/cells.ts';
import { enemiesOf, PassiveEffect } from './PassiveEffect.ts';

/** Changes anger, with a chance for each target. */
export class ChangeAngerEffect extends PassiveEffect {
  private pro = 0;
  private change = 0;

  protected override parseParam(value: string) {
    [this.pro, this.change] = parts(value);
  }

  protected override effect(holder: AIUnit, targets: AIUnit[], node: NodeData) {
    const records: EffectTargetVo[] = [];
    for (const target of targets) {
      // A target may raise the chance by an effect of its own. Each target costs one draw from the
      // seeded generator, so the number and order of draws belong to the outcome.
      const chance = this.pro + (target.getAtkTargetBuff4Effect()?.getPro() ?? 0);
      if (node.battlefield.getSeedRandom().calcSucRate(chance)) records.push(this.changeAnger(target, this.change));
    }
    this.processor(holder, node, records);
  }
}

/** Anger for each enemy that has a buff of a certain kind. */
export class HasBuffAddAngerEffect extends PassiveEffect {
  private buffType = 0;
  private anger = 0;

  protected override parseParam(value: string) {
    [this.buffType, this.anger] = parts(value);
  }

  /**
   * Without such an enemy the effect would fire and show a change of 0.
   */
  protected override isEffect(holder: AIUnit, _node: NodeData) {
    return this.having(holder) > 0;
  }

  protected override effect(holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    // The targets only let the effect fire; the anger goes to the holder. With 10 per enemy and
    // three enemies that have the buff it is 30.
    this.processor(holder, node, [this.changeAnger(holder, this.anger * this.having(holder))]);
  }

  private having(holder: AIUnit) {
    return enemiesOf(holder).filter((enemy) => enemy.isHoldEffectBuffByType(this.buffType)).length;
  }
}

/** Anger for a heavy hit, the more the heavier. */
export class InjuredRestoreAngerEffect extends PassiveEffect {
  private base = 0;
  private minPer = 0;

  protected override parseParam(value: string) {
    [this.base, this.minPer] = parts(value);
  }

  protected override isEffect(holder: AIUnit, node: NodeData) {
    // The first check must stay in front, since `weight` reads the attack target unasked.
    return !!node.attackTarget && this.weight(holder, node) >= this.minPer;
  }

  protected override effect(holder: AIUnit, targets: AIUnit[], node: NodeData) {
    // With a base of 20 and a least share of 0.1, a hit of 250 on 1000 weighs 0.25 and gives 20 *
    // 2.5 = 50; a hit right at the threshold gives the base.
    const gain = this.base * (this.weight(holder, node) / this.minPer);
    this.processor(holder, node, targets.map((target) => this.changeAnger(target, gain)));
  }

  private weight(holder: AIUnit, node: NodeData) {
    return node.attackTarget!.getDamage() / holder.getTHP();
  }
}

/** Takes anger from the targets; the holder gains what they have lost. */
export class StealAngerEffect extends PassiveEffect {
  private anger = 0;

  protected override parseParam(value: string) {
    [this.anger] = parts(value);
  }

  protected override effect(holder: AIUnit, targets: AIUnit[], node: NodeData) {
    const records = targets.map((target) => this.changeAnger(target, -this.anger));
    let taken = 0;
    // Goes by the change each record reports, not by the anger asked for: -30 and -10 make 40 for
    // the holder.
    for (const record of records) taken -= record.ca!;
    this.processor(holder, node, [...records, this.changeAnger(holder, taken)]);
  }
}
