/*
 * Checks the balance of the campaign: that power decides fights, that levels rise gently and that
 * enemies wear down. Two tests compute straight from `powerFor`, while two others log a role in,
 * call handlers by opcode and move the world's clock. There hours and fights add up from line to
 * line, so their order matters. The last test looks for land images on disk.
 */
import { existsSync } from 'node:fs';
import { expect, test } from 'vitest';
import { login } from '../../login.ts';
import { odds } from '../../odds.ts';
import { table } from '../../tables.ts';
import { pass } from '../clock.ts';
import { handlers } from '../game.ts';
import { endsChapter, LEVELS, powerFor, type Wave } from './waves.ts';

/** In the first chapters the player's own shots decide: `npm run climb` plays them. */
const FIRST = 31;

test('a level, also a commander, is beaten by who has the power that it is made for, and not by who lacks a fifth of it', async () => {
  await login();
  const levels = Array.from({ length: LEVELS - FIRST + 1 }, (_, i) => FIRST + i).filter((level) => endsChapter(level) || level % 25 === 0);
  const found = levels.map((level) => ({ level, rich: odds(level, powerFor(level) * 1.1), poor: odds(level, powerFor(level) * 0.8) }));
  expect(found.filter(({ rich, poor }) => rich < 0.5 || poor > 0.5)).toEqual([]);
});

test('no level asks for much more than the one before it: nobody stands there for days', () => {
  // Stops one short of LEVELS, as the last level has no next. A ratio below 1 passes too, since a
  // later chapter can begin gently.
  const steps = Array.from({ length: LEVELS - FIRST }, (_, i) => FIRST + i).map((level) => ({ level, more: powerFor(level + 1) / powerFor(level) }));
  expect(steps.filter(({ more }) => more > 1.06)).toEqual([]);
});

test('enemies who hold up a player for long, or through many fights, wear down, and those of the next level are fresh', async () => {
  const { world, role } = await login({ levels: { passed: 229, wave: 4 } });
  const ask = (opcode: number, body = {}) => handlers.get(opcode)!(role, body) as { ms: Wave[] };
  // Attribute 301 is hit points in `enemyOf`, and the last wave is the one with the boss.
  const toughest = ({ ms }: { ms: Wave[] }) => Math.max(...Object.values(ms.at(-1)!.ms).map(({ at }) => at.ats.find(({ k }) => k === 301)!.v));
  const fresh = toughest(ask(3531));
  const after = (hours: number) => {
    pass(world, { hours });
    return toughest(ask(3531)) / fresh;
  };
  // The hours add up to 12, 24 and 524. Wear starts after 12, so 24 leave 0.985 ** 12, about 0.83
  // of the power, and 524 the least, 0.6; hit points shrink less than power.
  expect([after(12), after(12), after(500)].map((share) => Number(share.toFixed(1)))).toEqual([1, 0.9, 0.7]);
  const next = toughest(ask(3530, { rst: '1:1.00|1:0.00,1:10' }));
  expect(next).toBeGreaterThan(fresh * 0.9);
  const lose = (fights: number) => {
    ask(3059);
    return Array.from({ length: fights }, () => toughest(ask(3531)) / next).at(-1)!;
  };
  // Again a running total: 40 fights are still free, 52 count 12 beyond them.
  expect([lose(40), lose(12)].map((share) => Number(share.toFixed(1)))).toEqual([1, 0.9]);
});

test('after the clock has been set back income comes in, enemies wear down and help is there as before', async () => {
  const { world, role } = await login({ levels: { passed: 20 } });
  pass(world, { hours: -48 });
  const ask = () => handlers.get(3521)!(role, {}) as { t: number; blv: number; ms: Wave[] };
  const { ms } = ask();
  expect(ask()).toMatchObject({ t: 0, blv: 0 });
  // Still 8 hours behind the login, so a time kept from then would lie ahead.
  pass(world, { hours: 40 });
  expect(ask().t).toBe(8 * 3600);
  expect(ask().ms).not.toEqual(ms);
});

test('each land that the campaign and its stories name is there', () => {
  const lands = new Set([...Object.values(table('dragon_base')), ...Object.values(table('drama_talk'))].flatMap(({ scene }) => (scene ? [scene] : [])));
  // Without this an empty set would pass the next check.
  expect(lands.size).toBeGreaterThan(15);
  expect([...lands].filter((land) => !existsSync(`.cache/pack/resource/assets/fields/${land}_map_02.webp`))).toEqual([]);
});
