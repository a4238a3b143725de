/*
 * Plays two activities through a logged-in game and compares what the model says with what the
 * requests did. `begin` brings a game to the point where the activity is open; the tests then
 * claim, pay and move the clock.
 */
import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { tell } from '../../../standin/game/events.ts';
import { login } from '../../../standin/login.ts';
import { user } from '../../core/user.ts';
import { advance } from '../../engine/testing.ts';

/**
 * The 200 ms give the opened activity time to reach the client before a test reads its model.
 */
async function begin(id: number, past: object) {
  const game = await login(past as Record<string, object>);
  runCommand(game.world, '/activity', JSON.stringify({ id, state: 'open' }));
  await advance(200);
  return game;
}

test('gifts of the week: free, for diamonds, for gift coins; on Monday all are there again', async () => {
  const { until, role, world } = await begin(10015, { levels: { passed: 40 }, bag: { 1: '200', 21: '12' } });
  const model = user.activity.models[10015];
  const had = () => model.giftList.map((gift) => gift.had);
  expect([model.reddotNum, model.giftList[0].awards[0]]).toEqual([1, { k: 1, v: 160 }]);
  await until(model.reqBuyWeekGfit(2));
  await until(model.reqBuyWeekGfit(1));
  await expect(until(model.reqBuyWeekGfit(1))).rejects.toMatchObject({ state: 1203 });
  await expect(until(model.reqBuyWeekGfit(3))).rejects.toMatchObject({ state: 1001 });
  await until(model.buy(5301));
  await advance(200);
  // Three purchases went through and two were refused, so three counts stand at 1, the dot is out
  // and the twelve of item 21 are spent.
  expect([had(), model.reddotNum, role.parts.bag[21] ?? '0']).toEqual([[1, 1, 1, 0, 0], 0, '0']);
  runCommand(world, '/clock', '{"days":7}');
  await advance(1500);
  expect([had(), model.reddotNum, model.updateCountDown > 0]).toEqual([[0, 0, 0, 0, 0], 1, true]);
});

test('a tier of the rebate is reached at its very amount, and claimed once', async () => {
  const { until, role } = await begin(10028, {});
  const model = user.activity.models[10028];
  expect(model.reddotNum).toBe(0);
  // Exactly 6 is paid, which must already light the dot for the tier of 6; once claimed, that tier
  // is expected at the end of the list.
  tell(role, 'moneyPaid', { pid: 1, price: 6 });
  await advance(300);
  expect([model.hadRecharge, model.reddotNum]).toEqual([6, 1]);
  await until(model.reqRece(1));
  await expect(until(model.reqRece(1))).rejects.toMatchObject({ state: 1203 });
  expect([model.reddotNum, model.rechargeRebateDatas.at(-1)!.num]).toEqual([0, 6]);
  // a reply may bring the awards alone
  tell(role, 'moneyPaid', { pid: 2, price: 30 });
  await advance(300);
  // Just the next request gets this reply, whose `ob` is empty; the claimed tier must still put
  // the dot out.
  vi.spyOn(model, 'request').mockResolvedValueOnce({ ob: [] } as never);
  await model.reqRece(2);
  expect(model.reddotNum).toBe(0);
});
