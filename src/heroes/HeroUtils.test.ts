import { beforeEach, expect, test } from 'vitest';
import { login } from '../../standin/login.ts';
import { HeroConfig } from './HeroConfig.ts';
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
});

test('the values of plain maps multiply as they stand', () => {
  expect(HeroUtils.getHeroSpecialValue(100, { 101: 1000 })).toBe(1000);
  expect(HeroUtils.getHeroSpecialValue(100, { 101: 1000, 102: 0.1 })).toBe(100);
  expect(HeroUtils.getHeroSpecialValue(401, { 401: 1 })).toBe(0);
});

test.each([[0, 2], [1, 2], [2, 5], [4, 5], [5, 5], [6, 5]])('after break %i the next talent is that of %i', (at, next) => {
  expect(HeroUtils.getHeroBreakRecentTalentData(21001, at)?.k).toBe(next);
});

test('attributes read as numbers or in percent', () => {
  expect([HeroUtils.getAttrValue(100, 12_345.6), HeroUtils.getAttrValue(401, 0.1234)]).toEqual(['12.3K', '12.3%']);
});

test('a value finds its band, the first one when there is none', () => {
  const bands = '9:1.35|1.34:1.15|1.14:1';
  expect([1.2, 1, 99].map((value) => HeroConfig.getAttLvByAttData(value, bands))).toEqual([1, 2, 0]);
});
