/*
 * Checks the stateless hero helpers after a fresh login for each test. Coin costs are compared
 * with sums read from the same upgrade table, while talents, fetters and bands are checked against
 * fixed ids and numbers.
 */
import { beforeEach, expect, test } from 'vitest';
import { login } from '../../standin/login.ts';
import { provideServices } from '../core/services.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { type FetterRow, HeroConfig } from './HeroConfig.ts';
import { HeroUtils } from './HeroUtils.ts';

beforeEach(async () => {
  await login();
});

test('levels cost the difference of their sums, more for better heroes, and nothing at the top', () => {
  const coins = (from: number, to: number) =>
    Number(HeroConfig.getLvPlusMap(to)!.coin) - Number(HeroConfig.getLvPlusMap(from)!.coin);
  expect(HeroUtils.calculateUpGradeCoin(3, 1, 10)).toBe(String(coins(1, 10)));
  expect(HeroUtils.calculateUpGradeCoin(5, 1, 10)).toBe(String(Math.ceil(coins(1, 10) * 1.5)));
  expect(HeroUtils.calculateUpGradeCoin(3, 300, 301)).toBe('0');
  // An empty maxLevel makes the code fall back to its own high limit, which no longer holds back
  // 301. The 0 then rests on the cap at the last level of the table.
  TableReader.getInit('hero_init').maxLevel = '';
  expect(HeroUtils.calculateUpGradeCoin(3, 300, 301)).toBe('0');
});

test('the values of plain maps multiply as they stand', () => {
  expect(HeroUtils.getHeroSpecialValue(100, { 101: 1000 })).toBe(1000);
  // 102 counts as the plain factor 0.1, so 1000 becomes 100 and not 1100.
  expect(HeroUtils.getHeroSpecialValue(100, { 101: 1000, 102: 0.1 })).toBe(100);
  expect(HeroUtils.getHeroSpecialValue(401, { 401: 1 })).toBe(0);
});

// The next talent must lie strictly above the break: at 2 it is already that of 4. At 6 nothing is
// higher, so the last one stays.
test.each([[0, 2], [1, 2], [2, 4], [4, 6], [5, 6], [6, 6]])('after break %i the next talent is that of %i', (at, next) => {
  expect(HeroUtils.getHeroBreakRecentTalentData(21001, at)?.k).toBe(next);
});

test('a fetter works while its hero fights and has the partner: a hero, a piece or a kind of command', () => {
  const isOtherHasComType = (commands: readonly number[], type: number) => commands.includes(type);
  provideServices({ deploy: () => ({ isOtherHasComType }) });
  const works = (type: number, partner: number, fighting = [21001, 22001]) =>
    HeroUtils.isOtherActiveFriend({ type, heroid: `21001;${partner}` } as FetterRow, fighting, [32001], [5]);
  expect([works(1, 22001), works(2, 32001), works(3, 5)]).toEqual([true, true, true]);
  // In the last case the partner fights but the owner 21001 does not, which is enough to fail.
  expect([works(1, 24001), works(2, 32002), works(3, 6), works(1, 22001, [22001])]).toEqual([false, false, false, false]);
});

test('attributes read as numbers or in percent', () => {
  expect([HeroUtils.getAttrValue(100, 12_345.6), HeroUtils.getAttrValue(401, 0.1234)]).toEqual(['12.3K', '12.3%']);
});

test('a value finds its band, the first one when there is none', () => {
  // Bands run from high to low, and the result is the index: 1.2 lies between 1.15 and 1.34, hence
  // 1.
  const bands = '9:1.35|1.34:1.15|1.14:1';
  expect([1.2, 1, 99].map((value) => HeroConfig.getAttLvByAttData(value, bands))).toEqual([1, 2, 0]);
});
