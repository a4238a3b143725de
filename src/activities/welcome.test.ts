/*
 * Checks that the welcome award is given a single time, and how the daily recharge record copies
 * its raw data.
 */
import { expect, test } from 'vitest';
import { login } from '../../standin/login.ts';
import { user } from '../core/user.ts';
import { DayRechargeTempVo } from './dayRecharge/DayRechargeTempVo.ts';

test('a new player is welcomed once', async () => {
  const { role, until } = await login({ firstLogin: {} });
  // Cleared first, so that the later `true` can come from the claim alone.
  user.guide.got = false as never;
  await until(user.firstLoginAward.getAwardReq());
  expect([Boolean(user.guide.got), role.parts.bag[1021]]).toEqual([true, '5']);
  await expect(until(user.firstLoginAward.getAwardReq())).rejects.toMatchObject({ state: 1203 });
});

test('the awards of the daily recharge are copied day by day', () => {
  // A null `d` comes out as undefined, a missing `fr` as an empty list, and `dr` as a map whose
  // keys are numbers.
  const { m, dr, fr, d } = new DayRechargeTempVo({ m: '60', d: null, dr: { 1: [{ k: 2, v: 5 }], 2: [] } });
  expect([m, d, [...dr!], fr]).toEqual(['60', undefined, [[1, [{ k: 2, v: 5 }]], [2, []]], []]);
  expect(new DayRechargeTempVo().dr).toBeUndefined();
});
