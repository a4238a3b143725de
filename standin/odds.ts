import { fight } from './game/battle/fights.ts';
import { sideOfLevel } from './game/campaign/waves.ts';
import { neighbours, sideOfNeighbour } from './game/crowd.ts';

const DICE = [0.1, 0.3, 0.5, 0.7, 0.9];

/** How often players of that power beat a level's last wave, whatever heroes they have: from 0 to 1. Somebody must be logged in. */
export function odds(level: number, power: number): number {
  const enemy = sideOfLevel(level);
  const teams = Array.from({ length: 10 }, (_, i) => sideOfNeighbour({ ...neighbours()[20 + 9 * i], power }));
  const fights = teams.flatMap((team) => DICE.map((dice) => fight(team, enemy, { dice }).fr.w));
  return fights.filter(Boolean).length / fights.length;
}
