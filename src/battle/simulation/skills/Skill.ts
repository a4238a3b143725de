import type { AIUnit } from '../units/AIUnit.ts';
import { complain } from '../complain.ts';
import { findTargets } from '../filters/TargetFilterFactory.ts';
import type { WeightAble } from '../SeedRandom.ts';
import { SkillConfig } from './SkillConfig.ts';
import type { SkillTemplate } from './SkillTemplate.ts';
import type { TargetTemplate } from './TargetTemplate.ts';

/** A skill as a fighter owns it. */
export class Skill {
  readonly skillTemplate?: SkillTemplate;
  readonly targetTemplate?: TargetTemplate;

  constructor(readonly id: number) {
    const config = SkillConfig.getInstance();
    this.skillTemplate = config.getSkillTemplate(id);
    this.targetTemplate = this.skillTemplate && config.getTargetTemplate(this.skillTemplate.targetid);
  }

  getId() {
    return this.id;
  }

  /** The kind of action that it makes. */
  getType() {
    return this.skillTemplate?.type;
  }

  getReleaseType() {
    return this.skillTemplate?.releasetype;
  }

  getSkillType() {
    return this.skillTemplate?.skilltype ?? -1;
  }

  getSkillRatio() {
    return this.skillTemplate?.skillRatio ?? 0;
  }

  getSkillTemplate() {
    return this.skillTemplate;
  }

  getTargetTemplate() {
    return this.targetTemplate;
  }

  /** The kind of filter that finds its targets. */
  getSkillTargetType() {
    return this.targetTemplate?.type;
  }

  getTargetNum() {
    return this.targetTemplate?.number;
  }

  isAngerSkill() {
    return !!this.skillTemplate?.isAngerSkill();
  }

  getName() {
    return this.skillTemplate?.name;
  }

  /** Pieces in which each hit arrives. */
  getSplit() {
    return this.skillTemplate?.bloodnum ?? 0;
  }

  /** The line that the hero speaks with it, 0 for none. */
  getSpeak() {
    return Number(this.skillTemplate?.speak ?? 0);
  }

  /** Whom the unit would hit now. Rows that are missing or make no sense hit nobody. */
  lockTargets(unit: AIUnit): AIUnit[] {
    if (!this.targetTemplate) {
      complain(this.skillTemplate ? 'no target rule for skill' : 'no such skill', this.id);
      return [];
    }
    try {
      return findTargets(unit, this.targetTemplate);
    } catch (error) {
      complain('targets of skill', this.id, error);
      return [];
    }
  }
}

/** A skill that strikes again after an action, so many times. */
export class PursuitSkill extends Skill {
  constructor(id: number, private count: number) {
    super(id);
  }

  /** Whether a use was left. */
  use() {
    return this.count-- > 0;
  }
}

/** A skill that chance picks by its weight. */
export class WeightEntry implements WeightAble<number> {
  constructor(readonly id: number, readonly weight: number) {}

  getWeight() {
    return this.weight;
  }

  getV() {
    return this.id;
  }
}
