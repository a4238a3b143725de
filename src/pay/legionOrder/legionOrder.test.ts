import { expect, test } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { pass } from '../../../standin/game/clock.ts';
import { dayStart } from '../../../standin/game/game.ts';
import { World } from '../../../standin/game/World.ts';
import { login } from '../../../standin/login.ts';
import { user } from '../../core/user.ts';
import { advance } from '../../engine/testing.ts';

test('an order grows cheaper as others join, and is paid and delivered at midnight', async () => {
  // just after midnight nobody else has joined
  const world = new World({ now: () => dayStart(20_000) + 1000 });
  const { until, role } = await login({
    levels: { passed: 100 }, bag: { 1: '1000', 1022: '0' }, cards: { until: { 102: 0 } },
  }, { world });
  const order = () => user.legionOrder.orderData[0];
  expect([order().num, order().disCount, order().next]).toEqual([0, 0, { num: 10, disCount: 0.9 }]);
  await expect(until(user.legionOrder.legionOrderReq(1))).rejects.toMatchObject({ state: 1001 });
  runCommand(world, '/legion', JSON.stringify({ do: 'join', legion: 3 }));
  await until(user.legionOrder.legionOrderReq(1));
  expect([order().num, order().isJionOrder]).toEqual([1, true]);
  pass(world, { hours: 12 });
  await advance(200);
  const { num, disCount, next } = order();
  expect(num).toBeGreaterThan(20);
  expect([disCount < 1, next!.disCount < disCount]).toEqual([true, true]);
  pass(world, { hours: 12 });
  await advance(200);
  expect(order().isJionOrder).toBe(false);
  const mail = role.parts.mail.list.find(({ t }: { t?: string }) => t === '军团拼单');
  expect([mail.att, Number(role.parts.bag[1]) < 1000]).toEqual([[{ k: 1022, v: 2 }], true]);
});
