import type { AIUnit } from '../units/AIUnit.ts';
import { Attrib } from '../units/Attrib.ts';
import { BuffObserver } from '../buffs/BuffObserver.ts';
import type { EffectTargetVo } from '../displayRecords.ts';
import { FightMath } from '../FightMath.ts';
import { NodeData } from '../NodeData.ts';
import { parts } from '../skills/cells.ts';
import { PassiveEffect, TypeEffect } from './PassiveEffect.ts';

// Effects that heal, and those that save a fighter from a fatal hit.

/**
 * Saves its fighter from a fatal hit, so many times. The hit has been taken: the fighter stands at one
 * hit point. Then the targets may get a buff, anger and healing, and other effects add theirs:
 * `UndeadGainEffect` to every rescue, `Effect307ChangeEffect` more rescues, each with a buff.
 */
export class UndeadEffect extends TypeEffect {
  private buffId = 0;
  private anger = 0;
  private per = 0;
  private num = 0;
  /** Rescues so far. */
  private alNum = 0;

  protected override parseParam(value: string) {
    [this.buffId, this.anger, this.per, this.num] = parts(value);
  }

  /** Whether a rescue is left. */
  isMatch(changes: readonly Effect307ChangeEffect[]) {
    let limit = this.num;
    for (const change of changes) limit += change.getNum();
    return this.alNum < limit;
  }

  handle(
    holder: AIUnit,
    node: NodeData,
    gains: readonly UndeadGainEffect[],
    changes: readonly Effect307ChangeEffect[],
  ) {
    const targets = this.lockTargets(holder, NodeData.ofDeadBefore(holder));
    const apply = (buffId: number) => {
      if (buffId > 0) BuffObserver.addBuffAndObserve(node, holder, targets, buffId);
    };
    let { anger, per } = this;
    apply(this.buffId);
    for (const gain of gains) {
      apply(gain.getBuffId());
      anger += gain.getAnger();
      per += gain.getPer();
    }

    const healed: EffectTargetVo[] = [];
    for (const target of targets) {
      const angered = anger > 0 ? this.changeAnger(target, anger) : undefined;
      if (per > 0) healed.push({ ...angered, ...this.cure(holder, target, target.getTHP() * per) });
    }

    this.alNum++;
    let bound = this.num;
    for (const change of changes) {
      const next = bound + change.getNum();
      if (this.alNum > bound && this.alNum <= next) apply(change.getBuffId());
      bound = next;
    }
    this.processor(holder, node, healed);
  }
}

/** Adds a buff, anger and healing to every rescue. */
export class UndeadGainEffect extends TypeEffect {
  private buffId = 0;
  private anger = 0;
  private per = 0;

  protected override parseParam(value: string) {
    [this.buffId, this.anger, this.per] = parts(value);
  }

  getBuffId() {
    return this.buffId;
  }

  getAnger() {
    return this.anger;
  }

  getPer() {
    return this.per;
  }
}

/** Adds rescues, each of which brings a buff. */
export class Effect307ChangeEffect extends TypeEffect {
  private num = 0;
  private buffId = 0;

  protected override parseParam(value: string) {
    [this.num, this.buffId] = parts(value);
  }

  getNum() {
    return this.num;
  }

  getBuffId() {
    return this.buffId;
  }
}

/** Heals the holder by a share of its hit points. */
export class RestoreHpEffect extends PassiveEffect {
  private per = 0;

  protected override parseParam(value: string) {
    [this.per] = parts(value);
  }

  protected override effect(holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    this.processor(holder, node, [this.cure(holder, holder, holder.getTHP() * this.per)]);
  }
}

const FINAL_VALUES: readonly number[] = [Attrib.FINAL_ATK, Attrib.FINAL_DEF, Attrib.FINAL_HP];

/** Heals the targets by a share of one of the holder's attributes. */
export class AttrRestoreHpEffect extends PassiveEffect {
  private attrId = 0;
  private per = 0;

  protected override parseParam(value: string) {
    [this.attrId, this.per] = parts(value);
  }

  protected override effect(holder: AIUnit, targets: AIUnit[], node: NodeData) {
    const value = FINAL_VALUES.includes(this.attrId)
      ? FightMath.getFinalAttrVal(this.attrId, holder.getTotalAttrs())
      : holder.getTotalAttrVal(this.attrId);
    this.processor(holder, node, targets.map((target) => this.cure(holder, target, value * this.per)));
  }
}
