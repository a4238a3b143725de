/*
 * Adjusts the hits of an attack while it is being worked out, by adding to a hit's final damage
 * share or to its chance of being critical. `parseParam` reads the numbers from the effect's
 * value, `isEffect` picks the battle node and `effect` changes the hits. Effects on the attacker's
 * side go through the targets of `node.attackAction`, those on the victim's side touch the single
 * `node.attackTarget`. Conditions that the attack itself could alter are noted in `extraTrigger`
 * at ACTION_BEFORE and used at a later node, so that node has to come first. Shares are signed
 * fractions: a negative one lowers the damage.
 */
import type { AttackTarget } from '../actions/AttackTarget.ts';
import type { AIUnit } from '../units/AIUnit.ts';
import { Attrib } from '../units/Attrib.ts';
import { BattleLog } from '../BattleLog.ts';
import { BattleNode } from '../BattleNode.ts';
import { FightInit } from '../FightInit.ts';
import type { NodeData } from '../NodeData.ts';
import { parts } from '../skills/cells.ts';
import { matchesSkill } from '../triggers/EffectTrigger.ts';
import { PassiveEffect, TypeEffect } from './PassiveEffect.ts';

// Effects that change the hits of an attack before they land: more or less damage, a better chance of
// a critical hit.

/** Remembers those of the targets that meet a condition before any hit lands, and changes their hits. */
abstract class RememberingEffect extends PassiveEffect {
  /**
   * Holds units only from ACTION_BEFORE until `effect` has run. Buffs or anger that change in
   * between don't alter who is in it.
   */
  private holdTargets: AIUnit[] = [];

  /**
   * The node at which the hits are changed. It must come after ACTION_BEFORE and carry an
   * `attackAction`.
   */
  protected abstract readonly at: BattleNode;
  /**
   * Asked once for each hit target at ACTION_BEFORE, so it judges the state before the attack.
   */
  protected abstract remembers(target: AIUnit): boolean;
  protected abstract change(hit: AttackTarget): void;

  protected override extraTrigger(holder: AIUnit, node: NodeData) {
    if (node.node !== BattleNode.ACTION_BEFORE) return;
    // Replaces the whole list, so targets left from an action that never got to `at` are dropped
    // here.
    this.holdTargets = holder.getHitTargets().filter((target) => this.remembers(target));
  }

  protected override isEffect(_holder: AIUnit, node: NodeData) {
    return node.node === this.at && this.holdTargets.length > 0;
  }

  protected override effect(_holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    for (const hit of node.attackAction!.getTargets()) {
      // Compares the unit objects themselves, so the hit must refer to the same object that
      // `getHitTargets` returned.
      if (this.holdTargets.includes(hit.getPasUnit())) this.change(hit);
    }
    // If the node comes up again before the next ACTION_BEFORE, `isEffect` finds the list empty
    // and the bonus isn't given twice.
    this.holdTargets = [];
  }
}

/** Remembers who had a buff of a certain kind. */
abstract class BuffedTargetEffect extends RememberingEffect {
  private buffType = 0;
  protected per = 0;

  /**
   * With '207,0.3', targets that had a buff of type 207 get 0.3, as damage or as critical chance
   * depending on the subclass.
   */
  protected override parseParam(value: string) {
    [this.buffType, this.per] = parts(value);
  }

  protected remembers(target: AIUnit) {
    return target.isHoldEffectBuffByType(this.buffType);
  }
}

/** More damage to them. */
export class AtkTargetBuff1Effect extends BuffedTargetEffect {
  protected readonly at = BattleNode.ATTACK_CAL_AFTER;

  protected change(hit: AttackTarget) {
    hit.addFinalDmgPer(this.per);
  }
}

/** More critical hits on them. */
export class AtkTargetBuff2Effect extends BuffedTargetEffect {
  protected readonly at = BattleNode.ATTACK_HIT_AFTER;

  protected change(hit: AttackTarget) {
    hit.addExtraCriticalPro(this.per);
  }
}

/** More damage to who had little anger (1), or much. */
export class AtkAngerTargetEffect extends RememberingEffect {
  protected readonly at = BattleNode.ATTACK_CAL_AFTER;
  private opt = 0;
  private anger = 0;
  private per = 0;

  protected override parseParam(value: string) {
    [this.opt, this.anger, this.per] = parts(value);
  }

  protected remembers(target: AIUnit) {
    const anger = target.getAnger();
    // The limit itself counts as little: with 50, option 1 takes 50 and below, option 2 takes 51
    // and above. Any other option remembers nobody.
    return this.opt === 1 ? anger <= this.anger : this.opt === 2 && anger > this.anger;
  }

  protected change(hit: AttackTarget) {
    hit.addFinalDmgPer(this.per);
  }
}

/** More critical hits on who had one certain buff. */
export class AtkBuffCritAddEffect extends RememberingEffect {
  protected readonly at = BattleNode.ATTACK_HIT_AFTER;
  /**
   * The id of one buff, unlike the type in `BuffedTargetEffect`, which many buffs may share.
   */
  private buffId = 0;
  private up = 0;

  protected override parseParam(value: string) {
    [this.buffId, this.up] = parts(value);
  }

  protected remembers(target: AIUnit) {
    return target.isHoldEffectBuffById(this.buffId);
  }

  protected change(hit: AttackTarget) {
    hit.addExtraCriticalPro(this.up);
  }
}

/** More damage to every victim of a certain sort. */
abstract class VictimEffect extends PassiveEffect {
  /**
   * What it is compared with is up to the subclass, through `matches`.
   */
  protected wanted = 0;
  private per = 0;

  protected abstract matches(hit: AttackTarget): boolean;

  protected override parseParam(value: string) {
    [this.wanted, this.per] = parts(value);
  }

  protected override isEffect(_holder: AIUnit, node: NodeData) {
    // The node is checked first, because `attackAction` is only relied on at that one.
    return (
      node.node === BattleNode.ATTACK_CAL_AFTER && node.attackAction!.getTargets().some((hit) => this.matches(hit))
    );
  }

  protected override effect(_holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    // `isEffect` has only found that at least one hit matches, so each is tested again here.
    for (const hit of node.attackAction!.getTargets()) if (this.matches(hit)) hit.addFinalDmgPer(this.per);
  }
}

export class AtkTargetVocationEffect extends VictimEffect {
  protected matches(hit: AttackTarget) {
    // The number is compared strictly, so a vocation given as text has to be converted first. An
    // undefined one becomes NaN and matches nothing.
    return Number(hit.getPasUnit().getInfo().vocation) === this.wanted;
  }
}

export class AtkSexDmgAddEffect extends VictimEffect {
  protected matches(hit: AttackTarget) {
    return Number(hit.getPasUnit().getInfo().sex) === this.wanted;
  }
}

/** More damage, or less, from attackers of a certain sort. */
abstract class AttackerEffect extends PassiveEffect {
  /**
   * A sex or a buff type, depending on the subclass.
   */
  protected wanted = 0;
  private per = 0;

  protected abstract matches(attacker: AIUnit): boolean;

  protected override parseParam(value: string) {
    [this.wanted, this.per] = parts(value);
  }

  protected override isEffect(_holder: AIUnit, node: NodeData) {
    // Judged while the hit is being worked out and not remembered from before the action, so a
    // buff the attacker has at this moment counts.
    return node.node === BattleNode.ATTACK_CAL_ED_AFTER && this.matches(node.attackTarget!.getActUnit());
  }

  protected override effect(_holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    // Changes only the hit on this victim; the attack's other hits are left alone. The sign of the
    // share decides between more and less damage.
    node.attackTarget!.addFinalDmgPer(this.per);
  }
}

export class AttackedTargetSexEffect extends AttackerEffect {
  protected matches(attacker: AIUnit) {
    return Number(attacker.getInfo().sex) === this.wanted;
  }
}

export class AttackedTargetBuffEffect extends AttackerEffect {
  protected matches(attacker: AIUnit) {
    return attacker.isHoldEffectBuffByType(this.wanted);
  }
}

/** Less damage taken, by a share that falls from round to round down to a floor. */
export class AttackedReduceEffect extends PassiveEffect {
  /**
   * The share for the current round. It is lowered in place, so the starting value is not kept.
   */
  private per = 0;
  private step = 0;
  private floor = 0;

  protected override parseParam(value: string) {
    [this.per, this.step, this.floor] = parts(value);
  }

  protected override extraTrigger(_holder: AIUnit, node: NodeData) {
    // A share that starts at or under the floor stays as it is; without this check `Math.max`
    // would lift it up to the floor.
    if (node.node !== BattleNode.NATURAL_ROUND_END || this.per <= this.floor) return;
    // With '0.3,0.1,0.1' the share is about 0.2 after one round and 0.1 after two, then stays
    // there. The floor also catches a last step that is larger than what is left.
    this.per = Math.max(this.floor, this.per - this.step);
  }

  protected override isEffect(_holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.ATTACK_CAL_ED_AFTER;
  }

  protected override effect(_holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    // The value is written as a positive share, so it is negated to lower the damage.
    node.attackTarget!.addFinalDmgPer(-this.per);
  }
}

/** More damage for each target fewer than a number, less for each one more. */
export class LessTargetAddDmgEffect extends PassiveEffect {
  private skillType = 0;
  private num = 0;
  private per = 0;

  protected override parseParam(value: string) {
    [this.skillType, this.num, this.per] = parts(value);
  }

  protected override isEffect(holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.ATTACK_CAL_AFTER && matchesSkill(this.skillType, () => holder);
  }

  protected override effect(holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    // With a number of 3 and a share of 0.1, one target gives +0.2 to its hit, three give 0, and
    // five give -0.2 to each. The count comes from the holder's hit targets, not from the hits of
    // this action.
    const share = (this.num - holder.getHitTargets().length) * this.per;
    for (const hit of node.attackAction!.getTargets()) hit.addFinalDmgPer(share);
  }
}

/** A chance, drawn from the critical rate, that a hit is sure to be critical. */
export class ProMustCriticalEffect extends PassiveEffect {
  private rate = 0;
  private down = 0;
  private up = 0;

  protected override parseParam(value: string) {
    [this.rate, this.down, this.up] = parts(value);
  }

  protected override isEffect(_holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.ATTACK_HIT_AFTER;
  }

  protected override effect(_holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    for (const hit of node.attackAction!.getTargets()) {
      const victim = hit.getPasUnit();
      // Worked out for each victim separately, as the attacker's rate is taken with regard to the
      // one it hits.
      const wanted = hit.getActUnit().getOffensiveTotalAttrVal(Attrib.CRITICAL_HIT_RATE, victim) * this.rate;
      // With a rate of 0.5, bounds of 0.2 and 0.6 and a critical rate of 0.3, 0.15 is raised to
      // 0.2. Should the bounds cross, the upper one wins.
      const chance = Math.min(this.up, Math.max(this.down, wanted));
      // One draw for each hit, in the order of the targets, from the battle's seeded generator.
      // Leaving one out or changing the order would shift the draws that follow.
      const sure = node.battlefield.getSeedRandom().calcSucRate(chance);
      if (FightInit.isLog()) BattleLog.println(BattleLog.LOG21, victim, chance, sure);
      // Called after a failed draw too, with false.
      hit.setMustCrit(sure);
    }
  }
}

/** More damage for hits that aren't critical. */
export class NonCritDmgPromoteEffect extends PassiveEffect {
  private per = 0;

  protected override parseParam(value: string) {
    [this.per] = parts(value);
  }

  protected override isEffect(_holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.ATTACK_CAL_AFTER;
  }

  protected override effect(_holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    // Reads the critical result at ATTACK_CAL_AFTER, so it must have been settled by then.
    for (const hit of node.attackAction!.getTargets()) if (!hit.isCrit()) hit.addFinalDmgPer(this.per);
  }
}

/** More damage to who had many hit points left (mark 2), or few, before the attack. */
export class TargetHpPerDmgPromoteEffect extends PassiveEffect {
  /**
   * 2 selects targets above the limit; any other value selects those at or below it.
   */
  private mark = 0;
  private hpPer = 0;
  private dmgPer = 0;
  /**
   * Positions, not units. Filled at ACTION_BEFORE and emptied at ATTACK_DMG_AFTER, so unlike in
   * `RememberingEffect` using it doesn't use it up.
   */
  private matchSet: number[] = [];

  protected override parseParam(value: string) {
    [this.mark, this.hpPer, this.dmgPer] = parts(value);
  }

  protected override extraTrigger(holder: AIUnit, node: NodeData) {
    if (node.node === BattleNode.ATTACK_DMG_AFTER) this.matchSet = [];
    if (node.node !== BattleNode.ACTION_BEFORE) return;
    const selected = holder.getHitTargets().filter((target) => {
      // The limit is rounded up: half of 1001 gives 501, so 501 hit points are not above it and
      // 502 are.
      const above = target.getHP() > Math.ceil(target.getTHP() * this.hpPer);
      return above === (this.mark === 2);
    });
    this.matchSet = selected.map((target) => target.getPos());
  }

  protected override isEffect(_holder: AIUnit, node: NodeData) {
    // The damage of the attack doesn't matter here, since the positions were chosen from the hit
    // points before it.
    return (
      node.node === BattleNode.ATTACK_CAL_AFTER && node.attackAction!.getTargets().some((hit) => this.matches(hit))
    );
  }

  protected override effect(_holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    for (const hit of node.attackAction!.getTargets()) if (this.matches(hit)) hit.addFinalDmgPer(this.dmgPer);
  }

  private matches(hit: AttackTarget) {
    return this.matchSet.includes(hit.getPasUnit().getPos());
  }
}

/** More damage while the holder has a certain buff. */
export class SelfBuffAddDmgEffect extends PassiveEffect {
  private buffType = 0;
  private per = 0;

  protected override parseParam(value: string) {
    [this.buffType, this.per] = parts(value);
  }

  /**
   * Tests only the buff, so the choice of node is not made here. `effect` needs one that carries
   * an `attackAction`.
   */
  protected override isEffect(holder: AIUnit, _node: NodeData) {
    return holder.isHoldEffectBuffByType(this.buffType);
  }

  protected override effect(_holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    for (const hit of node.attackAction!.getTargets()) hit.addFinalDmgPer(this.per);
  }
}

/** Draws an attack's damage onto the holder: its own hit changes by one share, all others by another. */
export class CarryDmgEffect extends TypeEffect {
  private reducePer = 0;
  private addPer = 0;

  /**
   * Only stores the two shares, that for the holder's own hit first. Whoever applies them reads
   * them through the getters.
   */
  protected override parseParam(value: string) {
    [this.reducePer, this.addPer] = parts(value);
  }

  getReducePer() {
    return this.reducePer;
  }

  getAddPer() {
    return this.addPer;
  }
}
