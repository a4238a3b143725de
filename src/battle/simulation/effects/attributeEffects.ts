import type { AIUnit } from '../units/AIUnit.ts';
import { Attrib } from '../units/Attrib.ts';
import { BattleLog } from '../BattleLog.ts';
import { BattleNode } from '../BattleNode.ts';
import { FightInit } from '../FightInit.ts';
import { FightMath } from '../FightMath.ts';
import type { NodeData } from '../NodeData.ts';
import { parts } from '../skills/cells.ts';
import { PassiveEffect, TypeEffect } from './PassiveEffect.ts';

/** An attribute for each living comrade. */
export class TeamAttribEffect extends PassiveEffect {
  private attrId = 0;
  private value = 0;

  protected override parseParam(value: string) {
    [this.attrId, this.value] = parts(value);
  }

  protected override isEffect(holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.PREPARE || (node.node === BattleNode.DEAD_AFTER && node.unit!.side === holder.side);
  }

  /** Counts from the next time that the holder's attributes are summed. */
  protected override effect(holder: AIUnit) {
    const comrades = holder.getMyArray()!.getAliveNum() - 1;
    holder.setTeamAttrib(comrades > 0 ? new Attrib(this.attrId, this.value * comrades) : undefined);
  }
}

/** A share of what the comrades have of an attribute, for one wave. */
export class AttrAddEffect extends PassiveEffect {
  private attrId = 0;
  private per = 0;

  protected override parseParam(value: string) {
    [this.attrId, this.per] = parts(value);
  }

  protected override isEffect(_holder: AIUnit, node: NodeData) {
    return node.node === BattleNode.PREPARE;
  }

  protected override effect(holder: AIUnit) {
    let sum = 0;
    for (const hero of holder.getMyArray()!.getAliveHeroUnits()) {
      if (hero !== holder) sum += FightMath.getFinalAttrVal(this.attrId, hero.getAttrs());
    }
    if (sum === 0) return;
    holder.getAttribs346().push(new Attrib(this.attrId, sum * this.per));
    holder.resetTotalAttrs();
    if (FightInit.isLog()) BattleLog.printlnEffect(this.getEffectType(), holder, holder.getTotalAttrs());
  }
}

/** A type effect that is about one attribute. */
abstract class OneAttributeEffect extends TypeEffect {
  private attrId = 0;
  protected amount = 0;

  protected override parseParam(value: string) {
    [this.attrId, this.amount] = parts(value);
  }

  getAttrId() {
    return this.attrId;
  }

  isMatch(attrId: number) {
    return attrId === this.attrId;
  }
}

/** Lowers an attribute of whoever the holder attacks. */
export class IgnoreAttrEffect extends OneAttributeEffect {
  getReduceVal() {
    return this.amount;
  }
}

/** Raises an attribute against opponents whose defensive power is below the holder's offensive power. */
export class OffensiveEffect extends OneAttributeEffect {
  getVal() {
    return this.amount;
  }
}

/** Raises an attribute against opponents whose offensive power is below the holder's defensive power. */
export class DefensiveEffect extends OneAttributeEffect {
  getVal() {
    return this.amount;
  }
}

/** Adds to what the offensive effects give. */
export class OffensiveAdditionEffect extends OneAttributeEffect {
  getAddVal() {
    return this.amount;
  }
}

/** Adds to what the defensive effects give. */
export class DefensiveAdditionEffect extends OneAttributeEffect {
  getAddVal() {
    return this.amount;
  }
}
