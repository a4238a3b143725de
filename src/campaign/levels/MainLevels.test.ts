import { expect, test } from 'vitest';
import { user } from '../../core/user.ts';
import { login } from '../../../standin/login.ts';

test('waves are won and levels pass', async () => {
  const { until } = await login();
  expect(user.levels.passLevel).toBe(0);
  expect(user.levels.totalRound).toBe(5);
  for (let wave = 0; wave < 5; wave++) await until(user.levels.toNextBattle('1:1.00|1:0.00,1:10'));
  expect(user.levels.passLevel).toBe(1);
  expect(user.levels.chapter.id).toBe(2);
});
