import { expect, test } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { handlers } from '../../../standin/game/game.ts';
import { login } from '../../../standin/login.ts';
import { table } from '../../../standin/tables.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView, viewOf } from '../../core/views.ts';
import { advance } from '../../engine/testing.ts';
import { floatedAwards } from '../../ui/items/testing.ts';
import type { CarnivalTaskPage } from './CarnivalTaskPage.ts';
import { NewivalViewModel, SevenivalViewModel } from './CarnivalViewModel.ts';
import type { SevenivalMainView } from './SevenivalMainView.ts';

const BADGE = 4891;
const { NOTATTAIN, NOTGET, HASGET } = RewardState;
/**
 * `product` is the first of the carnival's offers; those for grades 2 and 3 are taken as `product
 * + 1` and `product + 2`.
 */
const CARNIVALS = [
  { id: 10006, type: SevenivalViewModel, days: 7, product: 5401, pages: 2 }, { id: 10054, type: NewivalViewModel, days: 5, product: 5411, pages: 1 },
] as const;

async function join(id: number) {
  const game = await login({ bag: { [BADGE]: '40' } }, { host: 'h5' });
  // Closing before opening makes the round start at this login, so the tests begin on day 1.
  for (const state of ['gone', 'open']) runCommand(game.world, '/activity', JSON.stringify({ id, state }));
  await advance(300);
  // Taken after the round has opened, so that the counts start from here.
  const floated = floatedAwards();
  return { ...game, floated };
}

test.each(CARNIVALS)('carnival $id: tasks bring points, these a reward, gifts and the exchange, each once', async ({ id, type, days, product, pages }) => {
  const { role, until, floated } = await join(id);
  const view = type.getInst();
  const model = view.getModel();
  view.updateCurrTaskDay();
  // On day 1 just that day is unlocked: 6 of 7 days stay locked for 10006, 4 of 5 for 10054.
  expect([view.currTaskDay, view.dayTabDatas.filter(({ isLock }) => isLock).length, view.actTabDatas.length]).toEqual([1, days - 1, pages]);

  // From here on `login` is the first task in the list, not the imported function.
  const [login] = view.currentTaskList;
  expect(login.state).toBe(NOTGET);
  await until(model.reqTaskSuccess(login.id));
  // A claimed task sinks to the end of the list, hence `at(-1)`.
  expect([model.getIntegralNum, view.currentTaskList.at(-1)!.id, view.currentTaskList.at(-1)!.state, floated.mock.calls.length]).toEqual([10, login.id, HASGET, 1]);
  await expect(until(model.reqTaskSuccess(login.id))).rejects.toMatchObject({ state: 1203 });

  // The 10 points don't reach the first reward yet, so just the gift of the day has a dot.
  expect([model.reds.dayWelfareReddot, model.reds.integralReddot]).toEqual([true, false]);
  await until(model.reqReceiveDayWelfare());
  expect([model.reds.count, floated.mock.calls.length]).toEqual([0, 2]);

  // points enough for the first reward and some gifts
  const state = role.parts[`carnival${id}`] as { p: number };
  state.p = 110;
  runCommand(role.world, '/activity', JSON.stringify({ id, state: 'closed' }));
  runCommand(role.world, '/activity', JSON.stringify({ id, state: 'open' }));
  await advance(300);
  expect(model.getIntegralNum).toBe(0); // another round begins anew
  // Looked up again instead of going through `state`, since the new round need not keep that
  // object.
  (role.parts[`carnival${id}`] as { p: number }).p = 110;
  // The client hasn't heard of the 110 points; the reply to this claim brings the total, 110 + 10
  // = 120.
  await until(model.reqTaskSuccess(login.id));
  expect(model.getIntegralNum).toBe(120);
  expect(view.integralDatas[0].state).toBe(NOTGET);
  // `openReward` sends a request only while the reward is NOTGET; otherwise it shows a tip, so the
  // cast relies on the check above.
  await until(view.openReward(view.integralDatas[0]) as Promise<void>);
  // Four awards have floated by now: two for the task, one for the day, one for the points.
  expect([view.integralDatas[0].state, floated.mock.calls.length]).toEqual([HASGET, 4]);

  // The points suffice, but grade 2 isn't bought, and a gift needs both.
  expect([view.hasGift(2), model.reds.giftReddot]).toEqual([false, false]);
  await until(services.recharge.buyOffer(product + 1));
  await advance(300);
  expect([view.isBought(2), view.hasGift(2), view.hasGift(1), model.reds.giftReddot]).toEqual([true, true, false, true]);
  const [{ points, gifts }] = view.currGiftDatas;
  // The gifts stand in the order of grades 1, 2, 3, so only the bought one in the middle can be
  // claimed.
  expect(gifts.map((gift) => gift.state)).toEqual([NOTATTAIN, NOTGET, NOTATTAIN]);
  await until(model.reqReceiveOneGift(2, points));
  expect(view.currGiftDatas[0].gifts[1].state).toBe(HASGET);
  // Grade 3 hasn't been bought, so the server refuses.
  await expect(until(model.reqReceiveGift(3))).rejects.toBeDefined();

  const held = Number(user.bag.getCount(BADGE));
  const goods = view.exchangeDatas[3];
  await until(model.reqExchange(goods.id, 2));
  await advance(100);
  expect([Number(user.bag.getCount(BADGE)), view.exchangeDatas[3].exCount]).toEqual([held - 2 * Number(goods.cost.v), 2]);

  // two orders that were open at once, and both paid: the second brings its price back
  const [first, second] = [0, 0].map(() => (handlers.get(2093)!(role, { pid: product + 2 }) as { od: { orderId: string } }).od.orderId);
  const coins = () => Number(role.parts.bag[21] ?? 0);
  const before = coins();
  runCommand(role.world, '/paid', JSON.stringify({ order: first }));
  expect(coins()).toBe(before);
  runCommand(role.world, '/paid', JSON.stringify({ order: second }));
  // The first payment left the coins as they were, so the whole difference comes from the second.
  expect(coins() - before).toBe(table('recharge_base')[product + 2].price);
});

test('a new day opens its tasks and keeps the chosen one; keys count as numbers', async () => {
  const { world } = await join(10006);
  const view = SevenivalViewModel.getInst();
  const model = view.getModel();
  view.updateCurrTaskDay();
  runCommand(world, '/clock', JSON.stringify({ days: 1 }));
  await advance(1500);
  // The server is on day 2, but with no view open nothing moves the chosen day, which stays 1.
  expect([model.openDay, view.currTaskDay, view.dayTabDatas.filter(({ isLock }) => !isLock).length]).toEqual([2, 1, 2]);

  const { cf } = model.data!;
  // Compared as text, "9" would come after "10" and the last day would be 9.
  model.updateByServer({ d: 12, p: 400, cf: { ...cf, tms: { 9: [], 10: [] }, prs: { 1000: [], 300: [] } } });
  expect([model.maxTaskDay, view.integralDatas.map(({ grade }) => grade)]).toEqual([10, [300, 1000]]);
  // Day 12 lies past the last day with tasks, so the smaller of 10 and 12 is chosen.
  view.updateCurrTaskDay();
  expect(view.currTaskDay).toBe(10);
});

test('a finished task of a locked day shows its dot; one that the server does not count is not listed', async () => {
  await join(10006);
  const view = SevenivalViewModel.getInst();
  const model = view.getModel();
  // A task of day 4, which is still locked on day 1.
  const far = model.data!.cf!.tms[4][0];
  const [first, ...others] = model.data!.miss!;
  model.updateByServer({ miss: others, uml: [{ id: far.id, p: 1, f: 1, r: 0 }, { id: 999, p: 1, f: 1, r: 0 }] });
  // The length stays that of `others`: the row for `far` takes the place of its old one, and the
  // unknown 999 isn't added. Page dots are keyed as "day:page".
  expect([model.reds.dayTabReddotMap.get(4), model.reds.pageTabReddotMap.get('4:1'), model.data!.miss!.length]).toEqual([true, true, others.length]);
  view.updateCurrTaskDay();
  expect(view.currentTaskList.map(({ id }) => id)).not.toContain(first.id);
});

test('a day without pages shows none of another day', async () => {
  await join(10006);
  const model = SevenivalViewModel.getInst().getModel();
  const { cf } = model.data!;
  // Day 2 is open but has no entry in `tn`, so its list of pages is empty.
  model.updateByServer({ d: 2, cf: { ...cf, tn: { 1: cf!.tn[1] } } });
  await openView('SevenivalMainView');
  await advance(300);
  const { tabDay, tabPage } = (viewOf('SevenivalMainView') as SevenivalMainView).grpSubView.getChildAt(0) as CarnivalTaskPage;
  const shown = [];
  // The tabs count from 0, so this goes to day 1, day 2 and back; the return shows that the empty
  // day leaves nothing behind.
  for (const day of [0, 1, 0]) {
    tabDay.onButtonClick(day);
    await advance(100);
    shown.push(tabPage.dataList.length);
  }
  expect(shown).toEqual([2, 0, 2]);
});

test('the open page goes on with the next day, unless the player has chosen another', async () => {
  await join(10006);
  await openView('SevenivalMainView');
  await advance(300);
  const { tabDay } = (viewOf('SevenivalMainView') as SevenivalMainView).grpSubView.getChildAt(0) as CarnivalTaskPage;
  const view = SevenivalViewModel.getInst();
  // Gives the chosen day, counted from 1, and the index of its tab, counted from 0: the two must
  // differ by one.
  const shownOn = async (d: number) => {
    view.getModel().updateByServer({ d });
    await advance(300);
    return [view.currTaskDay, tabDay.currentIndex];
  };
  expect([await shownOn(2), await shownOn(3)]).toEqual([[2, 1], [3, 2]]);
  // Choosing day 1 while day 3 is current ends the following, so day 4 changes nothing.
  tabDay.onButtonClick(0);
  expect(await shownOn(4)).toEqual([1, 0]);
});
