import type { AIUnit } from '../units/AIUnit.ts';
import { Attrib } from '../units/Attrib.ts';
import { Attributes } from '../units/Attributes.ts';
import { BattleLog } from '../BattleLog.ts';
import { battlefield } from '../battlefield.ts';
import { DamageResultData } from '../DamageResultData.ts';
import type { BuffVo } from '../displayRecords.ts';
import { FightInit } from '../FightInit.ts';
import { NodeData } from '../NodeData.ts';
import type { BuffTemplate } from '../skills/BuffTemplate.ts';
import {
  type AttribBuff,
  Buff,
  type DepressedBuff,
  type PoisoningBuff,
  type Shield2Buff,
  type ShieldBuff,
} from './Buff.ts';
import { BuffType } from './BuffType.ts';

/** All buffs of one kind on one unit, stacked by their id. */
export class BuffGroup<T extends Buff = Buff> {
  /** Ids in the order in which they first came, the oldest of each first. */
  private readonly buffs = new Map<number, T[]>();
  /** Row of the first buff ever: what the group shows, whether it is negative and when it acts. */
  protected buffTemp?: BuffTemplate;

  /** Stacks a buff. Of one id one more stays than the row's limit. */
  addBuff(unit: AIUnit, buff: T) {
    const row = buff.getBuffTemp();
    const limit = row.overlap ?? 0;
    const stack = this.buffs.get(row.id) ?? [];
    this.buffs.set(row.id, stack);
    if (limit > 0 && stack.length > limit) this.removeBuff(unit, stack[0]);
    stack.push(buff);
    this.buffTemp ??= row;
    buff.checkAndAddBuffVo(unit, Buff.ADD);
  }

  removeBuff(unit: AIUnit, buff: T) {
    const stack = this.buffs.get(buff.getBuffId());
    if (!stack) return;
    const index = stack.indexOf(buff);
    if (index >= 0) {
      stack.splice(index, 1);
      unit.notifyEffectUpdate(NodeData.ofRemoveBuffSuc(buff));
      if (buff.isNegativeBuff())
        unit.getMyArray()?.getEnemyArray()?.allUnitsNotify(NodeData.ofEnemyRemoveBuffSuc(buff));
      if (FightInit.isLog()) BattleLog.println(BattleLog.LOG23, unit, BattleLog.buffMap.get(buff.getBuffType()));
    }
    if (!this.getAllBuffs().some((other) => other.isShowSameBuffIcon(buff))) buff.checkAndAddBuffVo(unit, Buff.REMOVE);
  }

  removeAllBuff(unit: AIUnit) {
    for (const buff of this.getAllBuffs()) this.removeBuff(unit, buff);
    this.buffs.clear();
  }

  /** Whether a buff of the group takes effect now. The first that does is shown. */
  triggerBuff(unit: AIUnit) {
    for (const stack of this.buffs.values()) {
      for (const buff of stack) {
        if (!buff.isEffect()) continue;
        buff.checkAndAddBuffVo(unit, Buff.EFFECT);
        if (FightInit.isLog()) BattleLog.printlnBuffEffect(buff.getBuffType(), unit, buff.getBuffId());
        return true;
      }
    }
    return false;
  }

  /** Damage over time hears of events here. */
  effectUpdate?(unit: AIUnit, node: NodeData): void;

  getBuffs(): ReadonlyMap<number, readonly T[]> {
    return this.buffs;
  }

  getAllBuffs(): T[] {
    const all: T[] = [];
    for (const stack of this.buffs.values()) all.push(...stack);
    return all;
  }

  getEffectBuffs() {
    return this.getAllBuffs().filter((buff) => buff.isEffect());
  }

  isEmpty() {
    return this.buffs.size === 0;
  }

  isNegative() {
    return !!this.buffTemp?.isNegative();
  }

  containEffectBuffById(id: number) {
    return this.getEffectBuffs().some((buff) => buff.getBuffId() === id);
  }

  containEffectBuffByType(type: number) {
    return this.getEffectBuffs().some((buff) => buff.getBuffType() === type);
  }

  containBuff(buff: T) {
    return !!this.buffs.get(buff.getBuffId())?.includes(buff);
  }

  /** A record of the whole group. */
  protected toBuffVo(unit: AIUnit): BuffVo {
    return { uid: unit.getInfo().uid, bid: this.buffTemp!.id, c: Buff.EFFECT };
  }
}

/** Attribute buffs: the holder's attributes follow. */
export class AttribBuffGroup<T extends AttribBuff = AttribBuff> extends BuffGroup<T> {
  override addBuff(unit: AIUnit, buff: T) {
    this.log(BattleLog.LOG4, unit, buff);
    super.addBuff(unit, buff);
    unit.resetTotalAttrs();
    this.log(BattleLog.LOG5, unit, buff);
  }

  override removeBuff(unit: AIUnit, buff: T) {
    this.log(BattleLog.LOG6, unit, buff);
    super.removeBuff(unit, buff);
    unit.resetTotalAttrs();
    this.log(BattleLog.LOG7, unit, buff);
  }

  /** What all of them give and take. How much of it there is to take, only the unit knows. */
  sumAttrs() {
    const sum = new Attributes();
    for (const buff of this.getEffectBuffs()) {
      const { k, v } = buff.getAttrib();
      sum.putAttrib(new Attrib(k, sum.getAttribValue(k) + v));
    }
    return sum;
  }

  private log(line: number, unit: AIUnit, buff: T) {
    if (!FightInit.isLog()) return;
    BattleLog.println(line, buff.getAttrib(), buff.hashCode, this.getBuffs().size, unit.getTotalAttrs());
  }
}

export class DepressedBuffGroup extends AttribBuffGroup<DepressedBuff> {
  /** The share that is added to every change of anger. */
  getSumPer() {
    let sum = 0;
    for (const buff of this.getEffectBuffs()) sum += buff.getPer();
    return sum;
  }
}

/** Drives the holder's negative buffs out. */
export class InvincibleBuffGroup extends BuffGroup {
  override addBuff(unit: AIUnit, buff: Buff) {
    super.addBuff(unit, buff);
    unit.removeNegativeBuffs();
  }
}

/** Shields take the damage of skill hits. What they are worth is fixed when one comes or goes. */
abstract class ShieldGroup<T extends Buff> extends BuffGroup<T> {
  /** Worth of all shields. */
  private tar = 0;
  /** What is left of it. */
  private ar = 0;

  protected abstract worth(unit: AIUnit, buff: T): number;

  override addBuff(unit: AIUnit, buff: T) {
    super.addBuff(unit, buff);
    this.updateShield(unit);
  }

  override removeBuff(unit: AIUnit, buff: T) {
    super.removeBuff(unit, buff);
    this.updateShield(unit);
  }

  private updateShield(unit: AIUnit) {
    let total = 0;
    for (const buff of this.getEffectBuffs()) total += this.worth(unit, buff);
    this.ar = Math.max(0, this.ar + total - this.tar);
    this.tar = total;
    battlefield.drawing.processBuff({ ...this.toBuffVo(unit), tar: this.tar, ar: this.ar });
  }

  /** What the shields leave of the damage. Shields that it uses up break. */
  costShield(unit: AIUnit, damage: number) {
    if (this.ar <= 0) return damage;
    let left = 0;
    if (this.ar > damage) this.ar -= damage;
    else {
      left = damage - this.ar;
      this.ar = 0;
      for (const buff of this.getAllBuffs()) this.removeBuff(unit, buff);
    }
    if (FightInit.isLog()) BattleLog.println(BattleLog.LOG25, unit, damage, this.tar, this.ar, left);
    return left;
  }
}

export class ShieldBuffGroup extends ShieldGroup<ShieldBuff> {
  protected worth(unit: AIUnit, buff: ShieldBuff) {
    return unit.getTHP() * buff.getPer();
  }
}

export class Shield2BuffGroup extends ShieldGroup<Shield2Buff> {
  protected worth(unit: AIUnit, buff: Shield2Buff) {
    return unit.getTHP() * buff.getThpPer() + unit.getHP() * buff.getHpPer();
  }
}

/** Damage over time: all buffs of the group make one hit, at the event of the group's row. */
export class PoisoningBuffGroup extends BuffGroup<PoisoningBuff> {
  private isActing = false;

  override effectUpdate(unit: AIUnit, node: NodeData) {
    const row = this.buffTemp;
    // a row can make it act at every loss: its own damage is one, too
    if (!row || node.node !== row.trigger || unit.isDead() || this.isActing) return;
    const buffs = this.getEffectBuffs();
    if (!buffs.length) return;
    let damage = 0;
    for (const buff of buffs) {
      if (FightInit.isLog()) BattleLog.printlnBuffEffect(buff.getBuffType(), unit, buff.getBuffId());
      const releaser = buff.getReleaser();
      damage += releaser.getFinalAtk() * buff.getPer() * (1 + releaser.getBuffDmgPer(row.type));
    }
    const record = this.toBuffVo(unit);
    this.isActing = true;
    try {
      unit.damaged(DamageResultData.createByBuff(Math.ceil(damage)), buffs[0].getReleaser(), record);
    } finally {
      this.isActing = false;
    }
    battlefield.drawing.processBuff(record);
  }
}

export class BurnBuffGroup extends PoisoningBuffGroup {}

/** The group of each kind. */
export interface BuffGroups {
  [BuffType.ATTRIB]: AttribBuffGroup;
  [BuffType.DEPRESSED]: DepressedBuffGroup;
  [BuffType.SHIELD]: ShieldBuffGroup;
  [BuffType.SHIELD2]: Shield2BuffGroup;
}
