import type { FightReport } from '../../../src/battle/presentation/reports/FightReport.ts';
import { fight, type FightOptions } from './fights.ts';
import { on, push, refuse, type Role } from '../game.ts';
import { readRules } from './rules.ts';
import type { Side } from './sides.ts';
import { videos } from './videos.ts';
import { sideOfLevel } from '../campaign/waves.ts';

const TEST = 1;
/** Numbers of the enemies that fight each other in a test: 10001 are those of the first level. */
const FIRST_ENEMY = 10_000;
const NO_VIDEO = 1001;

/** Fights two line-ups out for a mode, with the world's dice. */
export function battle({ world }: Pick<Role, 'world'>, own: Side, enemy: Side, options: Omit<FightOptions, 'dice'> = {}) {
  readRules();
  return fight(own, enemy, { ...options, dice: world.random() });
}

/** Has the client play a report without being asked. */
export const showReport = (role: Role, fr: FightReport) => push(role, 3062, { fr });

on(3051, (role, { atkNpc, defNpc }) => {
  const [own, enemy] = [atkNpc, defNpc].map((npc) => sideOfLevel(npc - FIRST_ENEMY));
  return { fr: battle(role, own, enemy, { style: TEST }).fr };
});

on(3065, (_role, { vid }) => {
  readRules();
  return { fr: videos[vid]?.() ?? refuse(NO_VIDEO) };
});

// a report was watched to its end, or skipped before
on(3061, () => ({}));
on(3053, () => ({}));
