import { FightInit } from '../../../src/battle/simulation/FightInit.ts';
import { SkillConfig } from '../../../src/battle/simulation/skills/SkillConfig.ts';
import { TableReader } from '../../../src/core/tables/TableReader.ts';
import { clientTables } from '../../tables.ts';

const RULES = ['fight_init', 'fight_babycoordina', 'fight_style', 'fight_attribute', 'skill_base', 'skill_target', 'skill_effect', 'skill_buff'] as const;

/** The game's simulation goes by the client's tables. Where no client has read any, they are read here. */
export function readRules() {
  if (TableReader.table('skill_base').size) return;
  TableReader.addData(clientTables(RULES), { fight: () => FightInit.load(), skills: () => SkillConfig.load() });
}
