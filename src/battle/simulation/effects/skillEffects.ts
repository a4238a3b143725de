import type { AIUnit } from '../units/AIUnit.ts';
import type { NodeData } from '../NodeData.ts';
import { parts } from '../skills/cells.ts';
import { PursuitSkill, WeightEntry } from '../skills/Skill.ts';
import { PassiveEffect, TypeEffect } from './PassiveEffect.ts';

const PURSUIT_STRENGTHEN = 314;

/** Pairs of weight and skill id, joined by ";". */
function parseWeights(value: string | number) {
  return String(value).split(';').filter(Boolean).map((entry) => {
    const [weight, skillId] = parts(entry);
    return new WeightEntry(skillId, weight);
  });
}

/** Strikes again after the action, with a skill that chance picks. */
export class PursuitEffect extends PassiveEffect {
  private weightSkills: WeightEntry[] = [];

  protected override parseParam(value: string) {
    this.weightSkills = parseWeights(value);
  }

  protected override effect(holder: AIUnit, _targets: AIUnit[], node: NodeData) {
    const [stronger] = holder.getNonNodeEffectByType<PursuitStrengthenEffect>(PURSUIT_STRENGTHEN);
    const skillId = node.battlefield.getSeedRandom().random(stronger?.getWeightSkills() ?? this.weightSkills);
    if (!skillId || skillId <= 0) return;
    holder.addPursuitSkill(new PursuitSkill(skillId, 1));
    this.processor(holder, node);
  }
}

/** Gives pursuits other skills to pick from. */
export class PursuitStrengthenEffect extends TypeEffect {
  private weightSkills: WeightEntry[] = [];

  protected override parseParam(value: string) {
    this.weightSkills = parseWeights(value);
  }

  /** Applies and does nothing, but its targets are drawn: the order of draws depends on it. */
  protected override isEffect() {
    return true;
  }

  getWeightSkills() {
    return this.weightSkills;
  }
}

/** Puts another effect in the place of one, as the holder gets ready for a wave. */
export class ReplaceEffect extends TypeEffect {
  private bfEfId = 0;
  private afEfId = 0;

  protected override parseParam(value: string) {
    [this.bfEfId, this.afEfId] = parts(value);
  }

  /** Counts before any trigger could have fired. */
  override isCanMatch() {
    return true;
  }

  getBfEfId() {
    return this.bfEfId;
  }

  getAfEfId() {
    return this.afEfId;
  }
}
