/*
 * Makes effects from row ids: the row gives the kind, the kind gives the class and its `node`
 * flag, and `init` hands both row and flag to the new object. A skill's effects are gathered in
 * one group in the order of its list. An unknown row or kind yields undefined and is left out, so
 * the skill keeps its other effects.
 */
import { isNews } from '../complain.ts';
import { FightInit } from '../FightInit.ts';
import type { Skill } from '../skills/Skill.ts';
import { SkillConfig } from '../skills/SkillConfig.ts';
import type { SkillTemplate } from '../skills/SkillTemplate.ts';
import { EffectTypeMapping } from './EffectTypeMapping.ts';
import type { PassiveEffect } from './PassiveEffect.ts';
import { PassiveEffectGroup } from './PassiveEffectGroup.ts';

const TAG = '[EffectFactory]';

/** The effect of a row of "skill_effect", or nothing when the row or its kind is unknown. */
export function createEffect(id: number, skillTemp?: SkillTemplate): PassiveEffect | undefined {
  const row = SkillConfig.getInstance().getEffectTemplate(id);
  if (!row) {
    if (isNews('effectOf null', id)) {
      console.debug('effectOf null', id);
      console.debug(TAG, '效果模板不存在！', skillTemp?.id);
    }
    return undefined;
  }
  const kind = EffectTypeMapping[row.type];
  if (!kind) {
    // Told once for each kind, not for each row that uses it.
    if (isNews('效果类型未知！', row.type)) console.debug(TAG, '效果类型未知！', row.type);
    return undefined;
  }
  const effect = new kind.ctor();
  if (FightInit.isLog()) console.debug(TAG, '创建效果', row.type);
  // The constructor takes nothing; before this call the effect has neither row nor parameters.
  effect.init(row, skillTemp, kind.node);
  return effect;
}

/** The effects that a skill brings along. */
export function createAndGetPassiveEffects({ skillTemplate }: Skill) {
  const group = new PassiveEffectGroup();
  for (const id of skillTemplate?.effectList ?? []) {
    const effect = createEffect(id, skillTemplate);
    if (effect) group.addPassiveEffect(effect);
  }
  return group;
}
