import type { AIUnit } from '../units/AIUnit.ts';
import { BattleNode } from '../BattleNode.ts';
import { complain } from '../complain.ts';
import { DamageResultData } from '../DamageResultData.ts';
import type { EffectTargetVo, PassiveEffectVo } from '../displayRecords.ts';
import { FightConst } from '../FightConst.ts';
import { findTargets } from '../filters/TargetFilterFactory.ts';
import type { NodeData } from '../NodeData.ts';
import { parts } from '../skills/cells.ts';
import type { EffectTemplate } from '../skills/EffectTemplate.ts';
import { SkillConfig } from '../skills/SkillConfig.ts';
import type { SkillTemplate } from '../skills/SkillTemplate.ts';

const TARGETS_OF_TRIGGER = -1;
const HOLDER_ALONE = 0;
const TRIGGER_OWN_DEATH = 5;

/**
 * Effects set each other off. So many may act on account of one, and the stack has room for them: a whole
 * army may go up in a chain, but more come of rows that would never end.
 */
const LONGEST_CHAIN = 300;
let chain = 0;

/** Hears the events that reach a fighter: its effects, and its damage over time. */
export interface EffectUpdate {
  update(holder: AIUnit, node: NodeData): void;
}

/**
 * A rule that a fighter or one of its skills carries, made from a row of "skill_effect".
 *
 * A node effect acts by itself: an event reaches it, it is the row's, the trigger fires, the effect
 * applies, it has targets. A type effect (`node` false) hears of nothing but the start of a wave; it
 * counts as live once its trigger has fired for good, and other rules ask the fighter for it.
 */
export abstract class PassiveEffect implements EffectUpdate {
  protected effectTemp!: EffectTemplate;
  protected skillTemp?: SkillTemplate;
  /** Set off once and for all. */
  protected forever = false;
  private invalid = false;
  private node = false;
  private isActing = false;

  init(effectTemp: EffectTemplate, skillTemp: SkillTemplate | undefined, node: boolean) {
    this.effectTemp = effectTemp;
    this.skillTemp = skillTemp;
    this.node = node;
    this.parseParam(effectTemp.value);
  }

  // what each kind says

  /** Reads the row's parameters. */
  protected parseParam(_value: string | number) {}

  /** Whether the effect applies at this event. */
  protected isEffect(_holder: AIUnit, _node: NodeData) {
    return true;
  }

  /** Does its work. */
  protected effect(_holder: AIUnit, _targets: AIUnit[], _node: NodeData) {}

  /** Hears every event that reaches a living holder. */
  protected extraTrigger(_holder: AIUnit, _node: NodeData) {}

  // the common way

  update(holder: AIUnit, node: NodeData) {
    if (this.invalid) return;
    if (holder.isDead() && this.noDeadTrigger(node, holder)) return;
    this.extraTrigger(holder, node);
    this.effectTemp.getEffectTrigger().extraTrigger(holder, node);
    if (!this.effectTemp.isMatchEffectNode(node.node)) return;
    // what acts at any event, and asks no trigger any more, would hear of its own work without end
    if (this.isActing && this.forever && !this.effectTemp.effectnode) return;
    try {
      if (!this.isTrigger(holder, node) || !this.isEffect(holder, node)) return;
      const targets = this.drawTargets(this.lockTargets(holder, node), node);
      if (targets.length) this.act(holder, targets, node);
    } catch (error) {
      // a row that acts at an event which lacks what the kind reads
      complain('effect failed:', this.effectTemp.id, error);
    }
  }

  private act(holder: AIUnit, targets: AIUnit[], node: NodeData) {
    if (chain >= LONGEST_CHAIN) {
      complain('effects without end:', this.effectTemp.id);
      return;
    }
    const isFirst = chain++ === 0;
    const wasActing = this.isActing;
    this.isActing = true;
    try {
      this.effect(holder, targets, node);
    } finally {
      this.isActing = wasActing;
      if (isFirst) chain = 0;
    }
  }

  /** At the start of a wave, before anything acts: sets off what stays set off. */
  triggerForever(holder: AIUnit, node: NodeData) {
    if (this.effectTemp.isForever() && !this.forever) this.forever = this.fires(holder, node);
  }

  private isTrigger(holder: AIUnit, node: NodeData) {
    if (this.forever) return true;
    if (!this.fires(holder, node)) return false;
    this.forever = this.effectTemp.isForever();
    return true;
  }

  private fires(holder: AIUnit, node: NodeData) {
    try {
      return this.effectTemp.getEffectTrigger().trigger(holder, node);
    } catch (error) {
      complain('效果触发异常！', this.effectTemp.trigger, error);
      return false;
    }
  }

  /** The dead hear nothing but their own death, and only with effects made for it. */
  private noDeadTrigger(node: NodeData, holder: AIUnit) {
    return !(
      node.node === BattleNode.DEAD_AFTER &&
      this.effectTemp.isTrigger(TRIGGER_OWN_DEATH) &&
      node.unit === holder
    );
  }

  protected lockTargets(holder: AIUnit, node: NodeData): AIUnit[] {
    const { targetid } = this.effectTemp;
    if (targetid === TARGETS_OF_TRIGGER) {
      const targets = this.effectTemp.getEffectTrigger().lockTargets(holder, node);
      return targets.filter((unit) => unit.type === FightConst.HERO);
    }
    if (targetid === HOLDER_ALONE) return [holder];
    try {
      return findTargets(holder, SkillConfig.getInstance().getTargetTemplate(targetid)!);
    } catch (error) {
      complain('Effect target filter error! id:', targetid, error);
      return [];
    }
  }

  /** One draw for each target, when the row gives a chance for single targets. */
  private drawTargets(targets: AIUnit[], { battlefield }: NodeData) {
    const chance = this.effectTemp.getTargetPro();
    if (chance === undefined) return targets;
    return targets.filter(() => battlefield.getSeedRandom().calcSucRate(chance));
  }

  // what several kinds do

  /** Hurts a unit past its shields. The dead take nothing and get no record. */
  protected strike(holder: AIUnit, victim: AIUnit, damage: number): EffectTargetVo[] {
    if (victim.isDead()) return [];
    const record = this.toEffectTargetVo(victim);
    victim.damaged(DamageResultData.createByBuff(Math.ceil(damage)), holder, record);
    return [record];
  }

  /** Heals a unit, as well as it takes to treatment. */
  protected cure(holder: AIUnit, target: AIUnit, amount: number): EffectTargetVo {
    const record = this.toEffectTargetVo(target);
    target.recoveryed(Math.ceil(amount * target.getBaseTreatRatio()), holder, record);
    return record;
  }

  protected changeAnger(target: AIUnit, change: number): EffectTargetVo {
    const record = this.toEffectTargetVo(target);
    record.ca = target.changeAnger(change);
    return record;
  }

  // what others ask

  getEffectType() {
    return this.effectTemp.type;
  }

  getEffectId() {
    return this.effectTemp.id;
  }

  getEffectTemp() {
    return this.effectTemp;
  }

  getSkillTemp() {
    return this.skillTemp;
  }

  isNode() {
    return this.node;
  }

  setInvalid(invalid: boolean) {
    this.invalid = invalid;
  }

  /** Whether a type effect is live. */
  isCanMatch() {
    return !this.invalid && this.forever;
  }

  /** The wave is over: what an effect counted for its condition ends with the buffs. */
  clear() {}

  toString() {
    return String(this.effectTemp.id);
  }

  // what the display hears

  /** Shows that the effect has fired, unless its row shows nothing. */
  protected processor(holder: AIUnit, node: NodeData, records?: EffectTargetVo[]) {
    if (this.effectTemp.isNotShow()) return false;
    node.battlefield.drawing.processPe(this.toPassiveEffectVo(holder, records));
    return true;
  }

  private toPassiveEffectVo(holder: AIUnit, ts?: EffectTargetVo[]): PassiveEffectVo {
    return { uid: holder.getInfo().uid, eid: this.effectTemp.id, ts };
  }

  protected toEffectTargetVo(unit: AIUnit): EffectTargetVo {
    return { uid: unit.getInfo().uid };
  }
}

/** An effect that does nothing by itself: other rules ask for it while it is live. */
export abstract class TypeEffect extends PassiveEffect {
  protected override isEffect(_holder: AIUnit, _node: NodeData) {
    return false;
  }
}

/** A type effect that only adds a share to another effect or to a buff. */
export abstract class ShareEffect extends TypeEffect {
  private per = 0;

  protected override parseParam(value: string) {
    [this.per] = parts(value);
  }

  getPer() {
    return this.per;
  }
}

/** The living heroes of the other side. */
export function enemiesOf(unit: AIUnit) {
  return unit.getMyArray()?.getEnemyArray()?.getAliveHeroUnits() ?? [];
}

/** What the unit's live effects of a kind come to, summed. */
export function sumOf<T extends PassiveEffect>(unit: AIUnit, kind: number, value: (effect: T) => number) {
  let sum = 0;
  for (const effect of unit.getNonNodeEffectByType<T>(kind)) sum += value(effect);
  return sum;
}
