/*
 * Turns a row of "skill_effect" into the object that decides when its effect fires: the number in
 * `trigger` picks a class, and the new object then reads its parameters from the row. An unlisted
 * number, such as 77, is reported and treated as kind 1, so that effect fires at the start of a
 * wave.
 */
import type { EffectTemplate } from '../skills/EffectTemplate.ts';
import type { EffectTrigger } from './EffectTrigger.ts';
import * as kinds from './triggerKinds.ts';

/** Each kind of trigger by its number in the column `trigger`. */
export const triggerMap: Readonly<Record<number, new () => EffectTrigger>> = {
  1: kinds.DefaultEffectTrigger,
  2: kinds.SkillEffectTrigger,
  3: kinds.BlockEffectTrigger,
  4: kinds.AttackedEffectTrigger,
  5: kinds.DeadEffectTrigger,
  6: kinds.AtkTargetBuffEffectTrigger,
  7: kinds.AttackedTargetBuffEffectTrigger,
  8: kinds.CritHitEffectTrigger,
  9: kinds.KillEffectTrigger,
  10: kinds.LinkEffectTrigger,
  11: kinds.FirstSkillEffectTrigger,
  12: kinds.BeCritHitEdEffectTrigger,
  13: kinds.RoundBeginEffectTrigger,
  14: kinds.KillRoundLimitEffectTrigger,
  15: kinds.HpPerLowerEffectTrigger,
};

export function createEffectTrigger(row: EffectTemplate) {
  let Kind = triggerMap[row.trigger];
  if (!Kind) {
    console.error('效果触发类型匹配不到！', row.trigger, 'in "skill_effect", row', row.id);
    Kind = kinds.DefaultEffectTrigger;
  }
  const trigger = new Kind();
  // Parameters can't be parsed in the base constructor: the subclasses' fields are set to NaN
  // after it has run, which would overwrite them.
  trigger.init(row);
  return trigger;
}
