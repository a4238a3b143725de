import { expect, test } from 'vitest';
import { login } from '../../login.ts';
import { fight } from '../battle/fights.ts';
import { neighbours, sideOfNeighbour } from '../crowd.ts';
import { endsChapter, LEVELS, powerFor, sideOfLevel } from './waves.ts';

/** In the first chapters the player's own shots decide: `npm run climb` plays them. */
const FIRST = 31;
const DICE = [0.1, 0.3, 0.5, 0.7, 0.9];

test('whoever has the power that a level is made for beats its last wave, and also the commander at the end of a chapter', async () => {
  await login();
  const teams = neighbours().slice(40, 43);
  const wins = (level: number) => teams.flatMap((one) => DICE.map((dice) => (
    fight(sideOfNeighbour({ ...one, power: powerFor(level) }), sideOfLevel(level), { dice }).fr.w))).filter(Boolean).length;
  const levels = Array.from({ length: LEVELS - FIRST + 1 }, (_, i) => FIRST + i).filter((level) => endsChapter(level) || endsChapter(level + 1));
  const lost = levels.map((level) => [level, wins(level)]).filter(([, won]) => won < (teams.length * DICE.length) / 2);
  expect(lost).toEqual([]);
});
