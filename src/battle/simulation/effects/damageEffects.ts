/*
 * Strikes or heals outside the normal hit calculation, in answer to events of an attack. In each
 * effect class isEffect decides from the node whether to act, and effect works out an amount,
 * passes it to strike or cure and hands the resulting records to processor. Amounts come from the
 * hits stored in the node, from the holder's attack or hit points, or from the victim's remaining
 * ones. Two of the effects add up shares from supporting effects that the holder carries. The
 * nodes differ in what they hold, so a node's kind is checked before its attack data is read, or
 * is left to the effect's configuration.
 */
import type { AIUnit } from '../units/AIUnit.ts';
import { BattleLog } from '../BattleLog.ts';
import { BattleNode } from '../BattleNode.ts';
import { BuffType } from '../buffs/BuffType.ts';
import type { EffectTargetVo } from '../displayRecords.ts';
import { FightConst } from '../FightConst.ts';
import { FightInit } from '../FightInit.ts';
import type { NodeData } from '../NodeData.ts';
import { parts } from '../skills/cells.ts';
import { matchesSkill } from '../triggers/EffectTrigger.ts';
import { enemiesOf, PassiveEffect, ShareEffect, sumOf } from './PassiveEffect.ts';

// Effects that deal damage of their own, past blocks and shields, or turn damage into healing.

const THORNS_ADVANCE = 317;
/**
 * Like the constant above, a type number by which sumOf finds the holder's supporting effects, so
 * it has to agree with the type in the effect rows.
 */
const ATK_DMG_ADVANCE = 329;

/** Nothing is given back of a hit that shields have taken whole. */
const isFelt = (node: NodeData) => node.attackTarget!.getDamage() > 0;

/** Gives a part of a blocked hit back to the attacker. */
export class BlockThornsEffect extends PassiveEffect {
  private per = 0;

  protected override parseParam(value: string) {
    [this.per] = parts(value);
  }

  protected override isEffect(_holder: AIUnit, node: NodeData) {
    // The node is compared first because attackTarget is read without a null check and other
    // events need not carry one.
    return node.node === BattleNode.ATTACK_DMG_ED_AFTER && node.attackTarget!.isBlock() && isFelt(node);
  }

  protected override effect(holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    const hit = node.attackTarget!;
    // Shares add up rather than multiply: 0.2 here with two supporting effects of 0.1 gives 0.4,
    // so a blocked hit of 50 returns 20.
    const share = this.per + sumOf<BlockThornsAdvanceEffect>(holder, THORNS_ADVANCE, (more) => more.getPer());
    this.processor(holder, node, this.strike(holder, hit.getActUnit(), hit.getDamage() * share));
  }
}

/**
 * Supplies a share that BlockThornsEffect looks up by type 317 when it strikes back.
 */
export class BlockThornsAdvanceEffect extends ShareEffect {}

/** Gives a part of a hit that wasn't blocked back to a hero. */
export class ThornsEffect extends PassiveEffect {
  private per = 0;

  protected override parseParam(value: string) {
    [this.per] = parts(value);
  }

  protected override isEffect(_holder: AIUnit, node: NodeData) {
    if (node.node !== BattleNode.ATTACK_DMG_ED_AFTER) return false;
    const hit = node.attackTarget!;
    // An attacker of another type than HERO, such as a mecha, is not struck back.
    return !hit.isBlock() && isFelt(node) && hit.getActUnit().getInfo().type === FightConst.HERO;
  }

  protected override effect(holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    const hit = node.attackTarget!;
    this.processor(holder, node, this.strike(holder, hit.getActUnit(), hit.getDamage() * this.per));
  }
}

/** Further damage to every victim, by the holder's hit points. */
export class HpPerDmgEffect extends PassiveEffect {
  private skillType = 0;
  private per = 0;

  protected override parseParam(value: string) {
    [this.skillType, this.per] = parts(value);
  }

  protected override isEffect(holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.ATTACK_DMG_AFTER && matchesSkill(this.skillType, () => holder);
  }

  protected override effect(holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    // The victims are read from the hits of the attack itself; the targets passed to this method
    // are ignored.
    const victims = node.attackAction!.getTargets().map((hit) => hit.getPasUnit());
    // The amount depends on the holder and not on the victim: 1000 hit points and a share of 0.05
    // make 50 for each hit.
    this.processor(holder, node, victims.flatMap((victim) => this.strike(holder, victim, holder.getTHP() * this.per)));
  }
}

/** A chance of further damage by the holder's attack, better with each buff of a kind on the victim. */
export class AtkPerDmgEffect extends PassiveEffect {
  private pro = 0;
  private buffType = 0;
  private per = 0;

  protected override parseParam(value: string) {
    [this.pro, this.buffType, this.per] = parts(value);
  }

  protected override isEffect(_holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.ATTACK_DMG_AFTER;
  }

  protected override effect(holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    const records: EffectTargetVo[] = [];
    for (const hit of node.attackAction!.getTargets()) {
      const victim = hit.getPasUnit();
      const buffs = victim.getBuffGroup(this.buffType)?.getAllBuffs().length ?? 0;
      // The base chance counts once more for each buff: 0.1 with three buffs makes 0.4, and
      // without buffs it stays 0.1.
      const chance = this.pro + this.pro * buffs;
      // Every hit takes one draw, in the order of the hits. The generator is seeded, so adding,
      // skipping or reordering draws changes the outcome of later ones.
      const success = node.battlefield.getSeedRandom().calcSucRate(chance);
      if (FightInit.isLog()) BattleLog.println(BattleLog.LOG21, victim, chance, success);
      if (!success) continue;
      // The supporting shares raise the damage and leave the chance alone: 0.3 and 0.2 give half
      // of the holder's attack.
      const share = this.per + sumOf<Effect328AdvanceEffect>(holder, ATK_DMG_ADVANCE, (more) => more.getPer());
      records.push(...this.strike(holder, victim, holder.getFinalAtk() * share));
    }
    this.processor(holder, node, records);
  }
}

/**
 * Supplies a share that AtkPerDmgEffect looks up by type 329 once its draw has succeeded.
 */
export class Effect328AdvanceEffect extends ShareEffect {}

/** Detonates the burns of all enemies. */
export class BurnBlastEffect extends PassiveEffect {
  private per = 0;

  protected override parseParam(value: string) {
    [this.per] = parts(value);
  }

  protected override isEffect(holder: AIUnit, _node: NodeData) {
    return this.burning(holder).length > 0;
  }

  protected override effect(holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    const records = this.burning(holder).flatMap((enemy) => {
      // Counted before the burns are removed below, since the damage depends on their number. The
      // group exists because burning has filtered for it.
      const burns = enemy.getBuffGroup(BuffType.BURN)!.getAllBuffs().length;
      // One share is granted on top of those for the burns: with 0.1 and an attack of 100, one
      // burn does 20 and three do 40.
      const damage = (this.per + this.per * burns) * holder.getFinalAtk();
      enemy.removeBuff2(BuffType.BURN);
      return this.strike(holder, enemy, damage);
    });
    this.processor(holder, node, records);
  }

  private burning(holder: AIUnit) {
    return enemiesOf(holder).filter((enemy) => enemy.isHoldEffectBuffByType(BuffType.BURN));
  }
}

/** Kills outright who has few hit points left, bosses excepted. */
export class KillingEffect extends PassiveEffect {
  private per = 0;
  /**
   * Handed over from isEffect to effect, so the two have to be called in that order.
   */
  private killTargets: AIUnit[] = [];

  protected override parseParam(value: string) {
    [this.per] = parts(value);
  }

  protected override isEffect(holder: AIUnit, node: NodeData) {
    const targets = this.lockTargets(holder, node);
    // The limit itself is excluded: with 0.3, a unit at 299 of 1000 is caught and one at 300 is
    // not.
    this.killTargets = targets.filter((target) => target.getHpPer() < this.per && !target.isIneffective());
    return this.killTargets.length > 0;
  }

  protected override effect(holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    const victims = this.killTargets;
    // Emptied before the strikes, so that no choice is kept for a later event; the local list
    // stays intact even if isEffect runs again meanwhile.
    this.killTargets = [];
    this.processor(holder, node, victims.flatMap((victim) => this.strike(holder, victim, victim.getHP())));
  }
}

/** Heals by a part of the damage dealt. */
export class DmgTransferHpEffect extends PassiveEffect {
  private skillType = 0;
  private per = 0;

  protected override parseParam(value: string) {
    [this.skillType, this.per] = parts(value);
  }

  protected override isEffect(holder: AIUnit, node: NodeData) {
    // No kind of node is checked here, so the effect has to be configured for one that carries an
    // attack action. An attack without any damage heals nobody.
    return (
      matchesSkill(this.skillType, () => holder) && node.attackAction!.getTargets().some((hit) => hit.getDamage() > 0)
    );
  }

  protected override effect(holder: AIUnit, targets: AIUnit[], node: NodeData) {
    let dealt = 0;
    for (const hit of node.attackAction!.getTargets()) dealt += hit.getDamage();
    // Each target is healed by the full amount; it is not divided among them. Hits adding up to 70
    // with a share of 0.5 heal 35 apiece.
    this.processor(holder, node, targets.map((target) => this.cure(holder, target, dealt * this.per)));
  }
}
