import type { AIUnit } from '../units/AIUnit.ts';
import { BattleLog } from '../BattleLog.ts';
import { isNews } from '../complain.ts';
import type { TargetTemplate } from '../skills/TargetTemplate.ts';
import * as kinds from './filterKinds.ts';
import type { TargetFilter } from './TargetFilter.ts';

/** Each kind of filter by its number in the column `type` of "skill_target". */
export const TargetFilterTypeMapping: Readonly<Record<number, new () => TargetFilter>> = {
  1: kinds.DefaultFilter,
  2: kinds.RandomFilter,
  3: kinds.SelfFilter,
  4: kinds.AngerMinFilter,
  5: kinds.AtkMaxFilter,
  6: kinds.VocationFilter,
  7: kinds.PositionFilter,
  8: kinds.HpMinFilter,
  9: kinds.CampFilter,
  10: kinds.SamePosFilter,
  11: kinds.OurSiteMinHpPerFilter,
};

export function createTargetFilter(kind: number): TargetFilter {
  const Kind = TargetFilterTypeMapping[kind];
  if (Kind) return new Kind();
  // whoever keeps the tables needs to see this also with the battle's log off
  if (isNews('TargetFilterFactory', kind)) BattleLog.println('TargetFilterFactory', kind);
  return new kinds.DefaultFilter();
}

/** The units that a rule of "skill_target" chooses for a unit. Fails for a rule that makes no sense. */
export function findTargets(unit: AIUnit, targetTemplate: TargetTemplate) {
  return createTargetFilter(targetTemplate.type).filter({ unit, targetTemplate });
}
