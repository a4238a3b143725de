import type { AIUnit } from './AIUnit.ts';
import type { BattleNode } from '../BattleNode.ts';
import type * as buffEffects from '../effects/buffEffects.ts';
import { createAndGetPassiveEffects, createEffect } from '../effects/EffectFactory.ts';
import type { PassiveEffect } from '../effects/PassiveEffect.ts';
import { PassiveEffectGroup } from '../effects/PassiveEffectGroup.ts';
import type { ReplaceEffect } from '../effects/skillEffects.ts';
import type { NodeData } from '../NodeData.ts';
import type { BuffTemplate } from '../skills/BuffTemplate.ts';
import type { Skill } from '../skills/Skill.ts';

const IMPROVE_BUFF = 303;
const BUFF_DAMAGE = 326;
const REPLACE = 351;

/** The passive effects of a fighter: its own, and those of each skill while it is released. */
export abstract class EffectHolder {
  private readonly effectGroup = new PassiveEffectGroup();
  private readonly skillEffectGroups = new Map<number, PassiveEffectGroup>();

  // marks that an attacker leaves on this unit until its own round ends
  private atkTargetBuff3Effect?: buffEffects.AtkTargetBuff3Effect;
  private atkTargetBuff4Effect?: buffEffects.AtkTargetBuff4Effect;
  // what triggers count for this unit: first skill released, kills in this round, times at low hit points
  private et11 = false;
  private et14 = 0;
  private et15 = 0;

  abstract getReleaseSkill(): Skill | undefined;

  /** Whoever holds effects, buffs and attributes is a unit. */
  protected get self() {
    return this as unknown as AIUnit;
  }

  addEffects(ids: readonly number[] = []) {
    for (const id of ids) this.addEffect(id);
  }

  addEffect(id: number) {
    const effect = createEffect(id);
    if (effect) this.effectGroup.addPassiveEffect(effect);
  }

  protected setSkillEffects(skills: readonly Skill[]) {
    this.skillEffectGroups.clear();
    for (const skill of skills) this.skillEffectGroups.set(skill.getId(), createAndGetPassiveEffects(skill));
  }

  protected triggerReplaceEffects() {
    for (const replacement of this.getNonNodeEffectByType<ReplaceEffect>(REPLACE)) {
      const before = replacement.getBfEfId();
      const after = replacement.getAfEfId();
      const own = this.effectGroup.getEffectById(before);
      if (own) {
        this.effectGroup.removeEffect(own);
        this.addEffect(after);
        continue;
      }
      for (const group of this.skillEffectGroups.values()) {
        const old = group.getEffectById(before);
        const effect = old && createEffect(after, old.getSkillTemp());
        if (!effect) continue;
        group.removeEffect(old);
        group.addPassiveEffect(effect);
        break;
      }
    }
  }

  /** Tells what happened: own effects, then those of the skill being released. */
  notifyEffectUpdate(node: NodeData) {
    this.effectGroup.nodeUpdate(this.self, node);
    this.releasedEffects()?.nodeUpdate(this.self, node);
  }

  private releasedEffects() {
    const skill = this.getReleaseSkill();
    return skill && this.skillEffectGroups.get(skill.getId());
  }

  prepare(node: NodeData) {
    this.effectGroup.nodeUpdate(this.self, node);
    for (const group of this.skillEffectGroups.values()) group.nodeUpdate(this.self, node);
  }

  triggerForever(node: NodeData) {
    this.effectGroup.triggerForever(this.self, node);
    for (const group of this.skillEffectGroups.values()) group.triggerForever(this.self, node);
  }

  /** The live effects of a kind that others ask for. */
  getNonNodeEffectByType<T = PassiveEffect>(kind: number): T[] {
    const own = this.effectGroup.getNonNodeEffectByType(kind);
    const released = this.releasedEffects()?.getNonNodeEffectByType(kind);
    if (!own && !released) return [];
    return [...(own ?? []), ...(released ?? [])].filter((effect) => effect.isCanMatch()) as T[];
  }

  /** How much likelier the unit's effects make a buff at this event. */
  getImproveBuffPro(row: BuffTemplate, { node }: { node: BattleNode }) {
    let sum = 0;
    for (const effect of this.getNonNodeEffectByType<buffEffects.ImproveBuffProEffect>(IMPROVE_BUFF)) {
      if (effect.isMatch(node, row.type)) sum += effect.getPro();
    }
    return sum;
  }

  /** How much more the unit's damage over time of a kind does. */
  getBuffDmgPer(buffType: number) {
    let sum = 0;
    for (const effect of this.getNonNodeEffectByType<buffEffects.BuffAdvanceEffect>(BUFF_DAMAGE)) {
      if (effect.isMatch(buffType)) sum += effect.getPer();
    }
    return sum;
  }

  getAtkTargetBuff3Effect() {
    return this.atkTargetBuff3Effect;
  }

  setAtkTargetBuff3Effect(effect: buffEffects.AtkTargetBuff3Effect) {
    this.atkTargetBuff3Effect = effect;
  }

  getAtkTargetBuff4Effect() {
    return this.atkTargetBuff4Effect;
  }

  setAtkTargetBuff4Effect(effect: buffEffects.AtkTargetBuff4Effect) {
    this.atkTargetBuff4Effect = effect;
  }

  getEt11() {
    return this.et11;
  }

  setEt11(released: boolean) {
    this.et11 = released;
  }

  getEt14() {
    return this.et14;
  }

  setEt14(kills: number) {
    this.et14 = kills;
  }

  getEt15() {
    return this.et15;
  }

  setEt15(times: number) {
    this.et15 = times;
  }

  protected forgetMarks() {
    this.atkTargetBuff3Effect = this.atkTargetBuff4Effect = undefined;
  }

  /** The wave is over. */
  protected clearEffects() {
    this.effectGroup.clear();
  }
}
