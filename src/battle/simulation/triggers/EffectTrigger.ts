import type { AIUnit } from '../units/AIUnit.ts';
import { BattleLog } from '../BattleLog.ts';
import { FightInit } from '../FightInit.ts';
import type { NodeData } from '../NodeData.ts';
import type { EffectTemplate } from '../skills/EffectTemplate.ts';

/**
 * Says when the effects of one row of "skill_effect" fire. One object serves all who hold such an
 * effect, so what is counted for one fighter is kept on the fighter.
 */
export abstract class EffectTrigger {
  protected effectTemp!: EffectTemplate;

  init(row: EffectTemplate) {
    this.effectTemp = row;
    this.parseParam(row.triggervalue);
  }

  /** Whether the effect fires now: the test of the kind and, only if it passes, one draw. */
  trigger(holder: AIUnit, node: NodeData) {
    if (!this.isTrigger(holder, node)) return false;
    const { id, trigger, probability } = this.effectTemp;
    const success = node.battlefield.getSeedRandom().calcSucRate(Number(probability));
    if (FightInit.isLog()) {
      BattleLog.println(BattleLog.LOG24, holder, id, BattleLog.effectTriggerMap.get(trigger), probability, success);
    }
    return success;
  }

  getEffectTemp() {
    return this.effectTemp;
  }

  /** Whom the trigger names: for most kinds those whom the holder's skill aims at, if they live. */
  lockTargets(holder: AIUnit, _node: NodeData): AIUnit[] {
    return holder.getHitTargets().filter((unit) => unit.isTarget());
  }

  /** Hears every event that reaches a living holder, before the effect looks at its own. */
  extraTrigger(_holder: AIUnit, _node: NodeData) {}

  protected parseParam(_value: string | number | undefined) {}

  protected abstract isTrigger(holder: AIUnit, node: NodeData): boolean;

  /** Whether this is the event that the row waits for. */
  protected isTriggerNode(node: NodeData) {
    const { triggernode } = this.effectTemp;
    return !!triggernode && triggernode === node.node;
  }
}

/** Whether a fighter is releasing a skill of this type; 0 stands for any. */
export function matchesSkill(skillType: number, unit: () => AIUnit) {
  return skillType === 0 || unit().getReleaseSkillSkillType() === skillType;
}
