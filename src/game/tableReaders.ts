import { AirdropConfig } from '../battle/simulation/airdrops/AirdropConfig.ts';
import { BattleLog } from '../battle/simulation/BattleLog.ts';
import { CharacterSkill } from '../battle/simulation/lead/CharacterSkill.ts';
import { FightInit } from '../battle/simulation/FightInit.ts';
import { SkillConfig } from '../battle/simulation/skills/SkillConfig.ts';
import { MechaConfig } from '../growth/mecha/MechaConfig.ts';
import { HeroConfig } from '../heroes/HeroConfig.ts';
import { ItemConfig } from '../core/items/ItemConfig.ts';

// What builds its look-ups from the tables, in this order: battle constants, skills, battle texts, the
// lead character's skills, items, shops, equipment, heroes, handbook, mastery, tutorial.
export const readersAtOnce: readonly (() => unknown)[] = [
  () => FightInit.load(),
  () => SkillConfig.getInstance(),
  () => BattleLog.load(),
  () => CharacterSkill.getInst().load(),
  () => ItemConfig.load(),
  () => HeroConfig.init(),
];

// Before the next frame: chat, appearances, activities, expedition, airdrops, trials, mechas,
// commands, arms, hero arms, repay shop, legion dungeon.
export const readersLater: readonly (() => unknown)[] = [
  () => AirdropConfig.load(),
  () => MechaConfig.load(),
];
