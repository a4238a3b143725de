/*
 * Tries every hero with one fixed seed and lists each deed that never happened, so a failure names
 * the hero and the idle skill or effect.
 */
import { expect, test } from 'vitest';
import { table } from '../../../standin/tables.ts';
import { tryHeroes } from './heroTrial.ts';

test('every hero uses his great skill, heals if he is a healer, and all that he carries happens', () => {
  const silent = [...tryHeroes(table, 12345)].flatMap(([id, { great, healed, effects }]) => {
    // Without healing effects `healed` is undefined and must not count as silent.
    const deeds = { 'great skill': great, ...(healed === undefined ? {} : { healing: healed }), ...effects };
    return Object.entries(deeds).filter(([, times]) => !times).map(([name]) => `${table('hero_base')[id].name}: ${name}`);
  });
  expect(silent).toEqual([]);
});
