import type { AIUnit } from '../units/AIUnit.ts';
import { BattleNode } from '../BattleNode.ts';
import type { NodeData } from '../NodeData.ts';
import { parts } from '../skills/cells.ts';
import { EffectTrigger, matchesSkill } from './EffectTrigger.ts';

type Param = string | number | undefined;

const attacker = (node: NodeData) => node.attackTarget!.getActUnit();
const attackers = (node: NodeData) => (node.attackTarget ? [attacker(node)] : []);

/** At the start of a wave. */
export class DefaultEffectTrigger extends EffectTrigger {
  protected isTrigger(_holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.PREPARE;
  }
}

/** While the holder releases a skill. */
export class SkillEffectTrigger extends EffectTrigger {
  protected skillType = NaN;

  getSkillType() {
    return this.skillType;
  }

  protected override parseParam(value: Param) {
    [this.skillType] = parts(value);
  }

  protected isTrigger(holder: AIUnit, node: NodeData) {
    return this.isTriggerNode(node) && matchesSkill(this.skillType, () => holder);
  }
}

/** When the holder has blocked a hit. */
export class BlockEffectTrigger extends EffectTrigger {
  protected isTrigger(_holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.ATTACK_DMG_ED_AFTER && node.attackTarget!.isBlock();
  }

  override lockTargets(_holder: AIUnit, node: NodeData) {
    return attackers(node);
  }
}

/** When the holder is attacked. */
export class AttackedEffectTrigger extends EffectTrigger {
  private skillType = NaN;

  protected override parseParam(value: Param) {
    [this.skillType] = parts(value);
  }

  protected isTrigger(_holder: AIUnit, node: NodeData) {
    return this.isTriggerNode(node) && matchesSkill(this.skillType, () => attacker(node));
  }

  override lockTargets(_holder: AIUnit, node: NodeData) {
    return attackers(node);
  }
}

/** When the holder has died: the only kind that a dead holder answers. */
export class DeadEffectTrigger extends EffectTrigger {
  protected isTrigger(holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.DEAD_AFTER && node.unit === holder;
  }
}

/** When the holder attacks somebody who had a certain buff before the attack. */
export class AtkTargetBuffEffectTrigger extends EffectTrigger {
  private buffType = NaN;
  private skillType = NaN;
  private holdTargets: AIUnit[] = [];

  protected override parseParam(value: Param) {
    [this.buffType, this.skillType] = parts(value);
  }

  override extraTrigger(holder: AIUnit, node: NodeData) {
    if (node.node !== BattleNode.ACTION_BEFORE || !matchesSkill(this.skillType, () => holder)) return;
    this.holdTargets = holder.getHitTargets().filter((unit) => unit.isHoldEffectBuffByType(this.buffType));
  }

  protected isTrigger(holder: AIUnit, node: NodeData) {
    return this.isTriggerNode(node) && matchesSkill(this.skillType, () => holder) && this.holdTargets.length > 0;
  }

  override lockTargets() {
    return [...this.holdTargets];
  }
}

/** When somebody with a certain buff attacks the holder. */
export class AttackedTargetBuffEffectTrigger extends EffectTrigger {
  private buffType = NaN;
  private skillType = NaN;

  protected override parseParam(value: Param) {
    [this.buffType, this.skillType] = parts(value);
  }

  protected isTrigger(_holder: AIUnit, node: NodeData) {
    return this.isTriggerNode(node) && matchesSkill(this.skillType, () => attacker(node))
      && attacker(node).isHoldEffectBuffByType(this.buffType);
  }

  override lockTargets(_holder: AIUnit, node: NodeData) {
    return attackers(node);
  }
}

/** When the holder has landed critical hits. */
export class CritHitEffectTrigger extends EffectTrigger {
  protected isTrigger(_holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.ATTACK_DMG_AFTER && node.attackAction!.getTargets().some((hit) => hit.isCrit());
  }

  override lockTargets(_holder: AIUnit, node: NodeData) {
    return node.attackAction!.getTargets().filter((hit) => hit.isCrit()).map((hit) => hit.getPasUnit());
  }
}

/** When the holder has killed somebody. */
export class KillEffectTrigger extends EffectTrigger {
  protected isTrigger(holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.DEAD_AFTER && node.killer === holder;
  }
}

/** While a certain hero fights on the holder's side. */
export class LinkEffectTrigger extends EffectTrigger {
  private hid = NaN;
  private skillType = NaN;

  protected override parseParam(value: Param) {
    [this.hid, this.skillType] = parts(value);
  }

  protected isTrigger(holder: AIUnit, node: NodeData) {
    if (!this.isTriggerNode(node) || !matchesSkill(this.skillType, () => holder)) return false;
    const heroes = holder.getMyArray()?.getAliveHeroUnits() ?? [];
    return heroes.some((hero) => Number(hero.getInfo().id) === this.hid);
  }
}

/** At the holder's first skill. A draw that fails spends it as well. */
export class FirstSkillEffectTrigger extends SkillEffectTrigger {
  protected override isTrigger(holder: AIUnit, node: NodeData) {
    if (holder.getEt11() || !super.isTrigger(holder, node)) return false;
    holder.setEt11(true);
    return true;
  }
}

/** When the holder has taken a critical hit. */
export class BeCritHitEdEffectTrigger extends EffectTrigger {
  private skillType = NaN;

  protected override parseParam(value: Param) {
    [this.skillType] = parts(value);
  }

  protected isTrigger(_holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.ATTACK_DMG_ED_AFTER && node.attackTarget!.isCrit()
      && matchesSkill(this.skillType, () => attacker(node));
  }

  override lockTargets(_holder: AIUnit, node: NodeData) {
    return attackers(node);
  }
}

/** At the start of every natural round. */
export class RoundBeginEffectTrigger extends EffectTrigger {
  protected isTrigger(_holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.NATURAL_ROUND_BEGIN;
  }
}

/** When the holder's skill kills, so many times in a natural round. */
export class KillRoundLimitEffectTrigger extends KillEffectTrigger {
  private skillType = NaN;
  private num = NaN;

  protected override parseParam(value: Param) {
    [this.skillType, this.num] = parts(value);
  }

  override extraTrigger(holder: AIUnit, node: NodeData) {
    if (node.node === BattleNode.NATURAL_ROUND_BEGIN) holder.setEt14(0);
  }

  protected override isTrigger(holder: AIUnit, node: NodeData) {
    if (!super.isTrigger(holder, node) || !matchesSkill(this.skillType, () => holder)) return false;
    if (!(holder.getEt14() < this.num)) return false;
    holder.setEt14(holder.getEt14() + 1);
    return true;
  }
}

/** When the holder has few hit points left, so many times in its life. */
export class HpPerLowerEffectTrigger extends EffectTrigger {
  private per = NaN;
  private num = NaN;

  protected override parseParam(value: Param) {
    [this.per, this.num] = parts(value);
  }

  protected isTrigger(holder: AIUnit, node: NodeData) {
    if (node.node !== BattleNode.HP_CHANGE) return false;
    if (!(holder.getHpPer() <= this.per && holder.getEt15() < this.num)) return false;
    holder.setEt15(holder.getEt15() + 1);
    return true;
  }
}
