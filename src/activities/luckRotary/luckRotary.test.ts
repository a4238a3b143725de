import { expect, test } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { user } from '../../core/user.ts';
import { advance } from '../../engine/testing.ts';
import { LuckRotaryViewModel } from './LuckRotaryViewModel.ts';

test('tickets pay first, then diamonds; who closes the page in mid-run sees at once what was won', async () => {
  const { world, until, role } = await login({ bag: { 1: '700' } });
  runCommand(world, '/activity', '{"id":10007,"state":"open","seconds":600000}');
  await advance(1100);
  role.parts.bag[4841] = '1';
  user.bag.updateBagItem([{ id: 4841, c: '1' }]);
  const shown = LuckRotaryViewModel.getInstance();
  await until(shown.isNeedBuy(1));
  expect([role.parts.bag[4841] ?? '0', shown.getModel().rotaryIntegral, shown.resultId > 0]).toEqual(['0', 10, true]);
  // no other draw before the light rests
  await until(shown.isNeedBuy(1));
  expect(shown.getModel().rotaryIntegral).toBe(10);
  shown.endTime();
  await until(shown.isNeedBuy(10));
  expect([role.parts.bag[1], shown.getModel().rotaryIntegral]).toEqual(['100', 110]);
  shown.endTime();
  await until(shown.getModel().reqReceive(100));
  await expect(until(shown.getModel().reqReceive(300))).rejects.toMatchObject({ state: 1001 });
});
