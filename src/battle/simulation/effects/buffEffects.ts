import type { AIUnit } from '../units/AIUnit.ts';
import { Attrib } from '../units/Attrib.ts';
import { BattleLog } from '../BattleLog.ts';
import { BattleNode } from '../BattleNode.ts';
import { BuffObserver, BuffObserverTier } from '../buffs/BuffObserver.ts';
import { FightConst } from '../FightConst.ts';
import { FightInit } from '../FightInit.ts';
import type { NodeData } from '../NodeData.ts';
import type { BuffTemplate } from '../skills/BuffTemplate.ts';
import { parts } from '../skills/cells.ts';
import { SkillConfig } from '../skills/SkillConfig.ts';
import type { SkillEffectTrigger } from '../triggers/triggerKinds.ts';
import { enemiesOf, PassiveEffect, ShareEffect, TypeEffect } from './PassiveEffect.ts';

// Effects that apply buffs, keep them as long as a condition holds, or make them likelier and stronger.

const TRIGGER_SKILL = 2;

/** Applies a buff, with a chance for each target. */
export class AddBuffEffect extends PassiveEffect {
  private pro = 0;
  private buffId = 0;

  protected override parseParam(value: string) {
    [this.pro, this.buffId] = parts(value);
  }

  protected override effect(holder: AIUnit, targets: AIUnit[], node: NodeData) {
    this.processor(holder, node);
    const row = SkillConfig.getInstance().getBuffTemplate(this.buffId);
    const reached = row ? targets.filter((target) => this.draw(holder, target, row, node)) : [];
    if (reached.length) BuffObserver.addBuffAndObserve(node, holder, reached, this.buffId, this.isPursuitBuff());
  }

  private draw(holder: AIUnit, target: AIUnit, row: BuffTemplate, node: NodeData) {
    const marked = target.getAtkTargetBuff3Effect()?.getExtraPro(row.type) ?? 0;
    let chance = this.pro + holder.getImproveBuffPro(row, node) + marked;
    if (row.control === 1) {
      chance *= Math.max(FightInit.controlParm, 1 - target.getTotalAttrVal(Attrib.CONTROL_FREE_RATE));
    }
    const success = node.battlefield.getSeedRandom().calcSucRate(chance);
    if (FightInit.isLog()) {
      BattleLog.println(BattleLog.LOG18, holder, target, row.id, BattleLog.buffMap.get(row.type), chance, success);
    }
    return success;
  }

  /** Whether it is the skill of a pursuit that applies the buff. */
  private isPursuitBuff() {
    if (!this.effectTemp.isTrigger(TRIGGER_SKILL)) return false;
    const trigger = this.effectTemp.getEffectTrigger() as SkillEffectTrigger;
    return trigger.getSkillType() === FightConst.SKILL_PURSUIT;
  }
}

const NODES_OF_ATTACK: readonly BattleNode[] = [
  BattleNode.ATTACK_HIT_AFTER,
  BattleNode.ATTACK_CAL_AFTER,
  BattleNode.ATTACK_DMG_AFTER,
  BattleNode.ACTION_AFTER,
];

/** Makes buffs of a kind likelier, at any time or only while attacking. */
export class ImproveBuffProEffect extends TypeEffect {
  private cond = 0;
  private buffType = 0;
  private pro = 0;

  protected override parseParam(value: string) {
    [this.cond, this.buffType, this.pro] = parts(value);
  }

  isMatch(node: BattleNode, buffType: number) {
    return this.isCanMatch() && this.buffType === buffType && (this.cond === 0 || NODES_OF_ATTACK.includes(node));
  }

  getPro() {
    if (FightInit.isLog()) BattleLog.printlnEffect(this.getEffectType(), this);
    return this.pro;
  }
}

/** Holds a buff as long as a condition holds: each change of it adds one layer or removes them all. */
abstract class ConditionalBuffEffect extends PassiveEffect {
  protected buffId = 0;
  private readonly tier = new BuffObserverTier();
  private bfHas = false;

  protected abstract holds(holder: AIUnit): boolean;

  /** Applies when the condition and the buff disagree. */
  protected changes(holder: AIUnit) {
    this.bfHas = this.tier.hasBuff();
    return this.holds(holder) !== this.bfHas;
  }

  protected override effect(holder: AIUnit, targets: AIUnit[], node: NodeData) {
    if (this.bfHas) this.tier.removeAll();
    else this.tier.addBuffObserverList(1, node, holder, targets, this.buffId);
  }

  override clear() {
    this.tier.removeAll();
  }
}

/** While the enemies are fewer than the holder's side (1), or the other way round. */
export class DeadAddBuffEffect extends ConditionalBuffEffect {
  private opt = 0;

  protected override parseParam(value: string) {
    [this.opt, this.buffId] = parts(value);
  }

  protected holds(holder: AIUnit) {
    const own = holder.getMyArray()!;
    const difference = own.getAliveNum() - own.getEnemyArray()!.getAliveNum();
    return this.opt === 1 ? difference > 0 : difference < 0;
  }

  protected override isEffect(holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.DEAD_AFTER && this.changes(holder);
  }
}

/** While the holder's hit points are below a share (1), or above it (2). */
export class HpAddBuffEffect extends ConditionalBuffEffect {
  private opt = 0;
  private per = 0;

  protected override parseParam(value: string) {
    [this.opt, this.per, this.buffId] = parts(value);
  }

  protected holds(holder: AIUnit) {
    const left = holder.getHpPer();
    return this.opt === 1 ? left < this.per : left > this.per;
  }

  protected override isEffect(holder: AIUnit, node: NodeData) {
    return (node.node === BattleNode.PREPARE || node.node === BattleNode.HP_CHANGE) && this.changes(holder);
  }
}

/** Buffs others for as long as the holder lives. */
export class HaloBuffEffect extends PassiveEffect {
  private buffId = 0;

  protected override parseParam(value: string) {
    [this.buffId] = parts(value);
  }

  protected override effect(holder: AIUnit, targets: AIUnit[], node: NodeData) {
    this.processor(holder, node);
    holder.haloBuffObsTier.addBuffObserverList(1, node, holder, targets, this.buffId);
  }
}

/** Marks who has a certain buff as it is attacked: buffs of another kind are likelier on it for a while. */
export class AtkTargetBuff3Effect extends PassiveEffect {
  private buffType1 = 0;
  private buffType2 = 0;
  private pro = 0;

  protected override parseParam(value: string) {
    [this.buffType1, this.buffType2, this.pro] = parts(value);
  }

  protected override isEffect(_holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.ACTION_BEFORE;
  }

  protected override effect(holder: AIUnit) {
    for (const target of holder.getHitTargets()) {
      if (target.isHoldEffectBuffByType(this.buffType1)) target.setAtkTargetBuff3Effect(this);
    }
  }

  getExtraPro(buffType: number) {
    return buffType === this.buffType2 ? this.pro : 0;
  }
}

/** As above: changes of anger are likelier on the marked. */
export class AtkTargetBuff4Effect extends PassiveEffect {
  private buffType = 0;
  private pro = 0;

  protected override parseParam(value: string) {
    [this.buffType, this.pro] = parts(value);
  }

  protected override isEffect(_holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.ACTION_BEFORE;
  }

  protected override effect(holder: AIUnit) {
    for (const target of holder.getHitTargets()) {
      if (target.isHoldEffectBuffByType(this.buffType)) target.setAtkTargetBuff4Effect(this);
    }
  }

  getPro() {
    return this.pro;
  }
}

/** One layer of a buff for each enemy that has a buff of a certain kind. */
export class HasBuffAddBuffEffect extends PassiveEffect {
  private buffType = 0;
  private buffId = 0;
  private readonly tier = new BuffObserverTier();

  protected override parseParam(value: string) {
    [this.buffType, this.buffId] = parts(value);
  }

  protected override isEffect(holder: AIUnit, node: NodeData) {
    switch (node.node) {
      case BattleNode.ENEMY_ADD_BUFF_SUC:
        return node.buffTemp!.type === this.buffType;
      case BattleNode.ENEMY_REMOVE_BUFF_SUC:
        return node.buff!.getBuffType() === this.buffType;
      case BattleNode.DEAD_AFTER:
        return node.unit!.side !== holder.side && node.unit!.isHoldEffectBuffByType(this.buffType);
      default:
        return false;
    }
  }

  protected override effect(holder: AIUnit, targets: AIUnit[], node: NodeData) {
    // each layer can give the buff that is counted to further enemies
    while (this.missing(holder) > 0) this.tier.addBuffObserverList(1, node, holder, targets, this.buffId);
    this.tier.removeManyTier(-this.missing(holder));
  }

  private missing(holder: AIUnit) {
    const having = enemiesOf(holder).filter((enemy) => enemy.isHoldEffectBuffByType(this.buffType));
    return having.length - this.tier.getLayerSize();
  }

  override clear() {
    this.tier.removeAll();
  }
}

/** Strengthens damage over time of a kind. */
export class BuffAdvanceEffect extends TypeEffect {
  private buffType = 0;
  private per = 0;

  protected override parseParam(value: string) {
    [this.buffType, this.per] = parts(value);
  }

  isMatch(buffType: number) {
    return buffType === this.buffType;
  }

  getPer() {
    return this.per;
  }
}

/** One layer of a buff for each enemy that lives. */
export class AliveAddBuffEffect extends PassiveEffect {
  private buffId = 0;
  private readonly tier = new BuffObserverTier();

  protected override parseParam(value: string) {
    [this.buffId] = parts(value);
  }

  protected override isEffect(holder: AIUnit, node: NodeData) {
    if (node.node === BattleNode.PREPARE) return true;
    return node.node === BattleNode.DEAD_AFTER && node.unit!.side !== holder.side;
  }

  protected override effect(holder: AIUnit, targets: AIUnit[], node: NodeData) {
    if (node.node !== BattleNode.PREPARE) this.tier.removeOneTier();
    else this.tier.addBuffObserverList(enemiesOf(holder).length, node, holder, targets, this.buffId);
  }

  override clear() {
    this.tier.removeAll();
  }
}

/** One layer of a buff for each step of hit points lost. */
export class LossHpAddBuffEffect extends TypeEffect {
  private per = 0;
  private buffId = 0;
  /** Steps counted so far. */
  private before = 0;
  private readonly tier = new BuffObserverTier();

  protected override parseParam(value: string) {
    [this.per, this.buffId] = parts(value);
  }

  /** After every change of the holder's hit points. */
  handle(holder: AIUnit, node: NodeData) {
    const steps = Math.floor((1 - holder.getHpPer()) / this.per);
    const more = steps - this.before;
    this.before = steps;
    if (more > 0) this.tier.addBuffObserverList(more, node, holder, [holder], this.buffId);
    else this.tier.removeManyTier(-more);
  }

  override clear() {
    this.tier.removeAll();
    this.before = 0;
  }
}

/** Prolongs buffs of a kind that a pursuit applies again. */
export class PursuitBuffEffect extends TypeEffect {
  private buffType = 0;
  private addRound = 0;

  protected override parseParam(value: string) {
    [this.buffType, this.addRound] = parts(value);
  }

  getBuffType() {
    return this.buffType;
  }

  getAddRound() {
    return this.addRound;
  }
}

/** Makes the holder's depressed buffs stronger. */
export class DepressedAdvanceEffect extends ShareEffect {}
