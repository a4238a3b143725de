/*
 * Tests the limited shop, the market, the dealer and the closing of event pages in a game whose
 * events and clock are moved by commands. begin logs in with a given past and opens one event; the
 * tests then buy through models or by taps in the views. After a command, advance gives the client
 * time to hear of the change. Purchases that must be refused are awaited as rejections, and what
 * is left afterwards is compared.
 */
import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { user } from '../../core/user.ts';
import { isShown, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { LimtimeShopViewModel } from '../limitedShop/LimtimeShopViewModel.ts';
import { MysterySupplyViewModel } from '../mysterySupply/MysterySupplyViewModel.ts';
import { MarketViewModel } from './MarketViewModel.ts';

const begin = async (id: number, past: Record<string, object>) => {
  const game = await login(past);
  // 200,000 seconds are more than two days, so the event outlasts the jump of one day in the first
  // test.
  runCommand(game.world, '/activity', JSON.stringify({ id, state: 'open', seconds: 200_000 }));
  await advance(200);
  return game;
};

test('goods of the limited shop are counted by event or day, and stand last when sold out', async () => {
  const { world, until, role } = await begin(10011, { bag: { 1: '1000', 2: '300000' } });
  const model = user.activity.models[10011];
  // Joins index and remaining buys in the order shown, so one text checks both place and count.
  const left = () => LimtimeShopViewModel.getInst().shopDatas.map(({ confData, remaBuyN }) => `${confData.idx}:${remaBuyN}`);
  await until(model.reqBuyShop(3, 1));
  await until(model.reqBuyShop(5, 2));
  // Two of good 5 were bought and three are left, so four more are refused and the count stays at
  // 3.
  await expect(until(model.reqBuyShop(5, 4))).rejects.toMatchObject({ state: 1001 });
  expect([left().at(-1), left()[3], role.parts.bag[1]]).toEqual(['3:0', '5:3', '420']);
  runCommand(world, '/clock', '{"days":1}');
  await advance(1100);
  // A day later good 5 is back at 5 because it is counted by day; good 3 is counted by event and
  // stays sold out in last place.
  expect([left().at(-1), left()[3]]).toEqual(['3:0', '5:5']);
});

test('the market closes by its own clock, tells it once, and the next one has its entrance again', async () => {
  const { until } = await begin(10019, { bag: { 1: '120' } });
  const model = user.activity.models[10019];
  const shown = MarketViewModel.getInst();
  expect(model.reddotNum).toBe(1);
  // a payment that was given up doesn't swallow what comes next
  model.isBuyGiftCion = true;
  const float = vi.spyOn(ItemUtils, 'showPaid');
  await until(shown.reqBuyWeekGfit(1));
  expect(float).toHaveBeenCalledOnce();
  await until(shown.reqBuyWeekGfit(2));
  // Gift 2 can be had once; the refused second try must leave its count at 1.
  await expect(until(shown.reqBuyWeekGfit(2))).rejects.toMatchObject({ state: expect.any(Number) });
  expect([shown.canFree, shown.getHsGotCount(2)]).toEqual([false, 1]);
  // Leaves two seconds on the countdown, so 3.2 seconds carry it past zero and the entrance is
  // hidden. The later init with a new rms brings it back.
  model.updateData({ rms: 2 });
  await advance(3200);
  expect(model.isHide).toBe(true);
  model.init({ rms: 600 });
  expect(model.isHide).toBe(false);
});

test('the dealer sells what he has today, and changes it', async () => {
  const { world, until, role } = await begin(10061, { bag: { 1: '5000', 2: '900000', 21: '500' } });
  const model = user.activity.models[10061];
  const { cnf } = MysterySupplyViewModel.getInst();
  expect(cnf).toHaveLength(6);
  const goods = cnf.find(({ pri }) => pri.includes(':'))!;
  await until(model.buyGift(goods.idx, 2));
  expect(model.data!.hb).toEqual({ [goods.idx]: 2 });
  // Picks a good that is known to the client but not among those in gs, so buying it must fail.
  const absent = model.data!.cnf.find(({ idx }) => !model.data!.gs.includes(idx))!;
  await expect(until(model.buyGift(absent.idx, 1))).rejects.toMatchObject({ state: 1001 });
  runCommand(world, '/clock', '{"hours":9}');
  await advance(1100);
  // After nine hours the counts have started over, and client and game hold the same list of
  // goods.
  expect([model.data!.hb, role.parts.dealer.gs]).toEqual([{}, model.data!.gs]);
  // nobody hears of him while he is away
  runCommand(world, '/activity', '{"id":10061,"state":"gone"}');
  runCommand(world, '/clock', '{"hours":9}');
  await advance(1100);
  expect(user.activity.availableActs).not.toContain(10061);
});

test('the dealer asks before he takes gift coins', async () => {
  const { until, role } = await begin(10061, { bag: { 21: '500' } });
  // The game's record and the client's model are set to the same single good, so the first row is
  // surely good 7 and the game will sell it.
  role.parts.dealer.gs = [7];
  user.activity.models[10061].update({ gs: [7] });
  await Promise.all([loadView('MysterySupplyView'), loadView('CommonBuyItemView')]);
  await until(openView('MysterySupplyView'));
  await advance(500);
  tap(rowsIn(viewOf('MysterySupplyView')!.grpList)[0].btn);
  await advance(500);
  // The tap on the row only opens the question, so all 500 coins are still there. Buying then
  // takes 30 and leaves 470.
  expect(role.parts.bag[21]).toBe('500');
  tap(viewOf('CommonBuyItemView')!.btnBuy);
  await advance(500);
  expect([role.parts.bag[21], user.activity.models[10061].data!.hb]).toEqual(['470', { 7: 1 }]);
});

test('who was about to buy what the dealer has no more buys nothing, also when an X has led back there', async () => {
  const { until } = await begin(10061, { bag: { 21: '500' } });
  await Promise.all([loadView('MysterySupplyView'), loadView('CommonBuyItemView'), loadView('BagView')]);
  const model = user.activity.models[10061];
  // Gives the dealer a new list and tells which of the two views are still up, the dealer's page
  // first.
  const change = async (gs: number[]) => {
    model.update({ gs });
    await advance(500);
    return [isShown('MysterySupplyView'), isShown('CommonBuyItemView')];
  };
  const ask = async () => {
    tap(rowsIn(viewOf('MysterySupplyView')!.grpList)[0].btn);
    await advance(2000);
  };
  await change([7]);
  await until(openView('MysterySupplyView'));
  await advance(500);
  await ask();
  // The same list leaves the question open; a list without good 7 closes it, but not the dealer's
  // page.
  expect([await change([7]), await change([6])]).toEqual([[true, true], [true, false]]);
  await change([7]);
  await ask();
  tap(viewOf('CommonBuyItemView')!.labName);
  await until(openView('BagView'));
  await advance(500);
  // The good goes while the bag is open, so the question about it must not be up once the bag is
  // closed.
  await change([6]);
  viewOf('BagView')!.closeWidget();
  await advance(500);
  expect(await change([6])).toEqual([true, false]);
});

test.each([['MysterySupplyView', 10061], ['RechargeGiftView', 10003], ['WxShareGiftView', 10022]] as const)(
  '%s closes with its own event alone', async (name, id) => {
    const { world, until } = await begin(id, {});
    await loadView(name);
    await until(openView(name));
    // Opens an event and ends it again, with time for the client to hear of both, and tells
    // whether the page is still there.
    const end = async (one: number) => {
      runCommand(world, '/activity', JSON.stringify({ id: one, state: 'open' }));
      await advance(1100);
      runCommand(world, '/activity', JSON.stringify({ id: one, state: 'gone' }));
      await advance(1100);
      return viewOf(name) !== undefined;
    };
    // The foreign event is 10022, or 10061 for the page that belongs to 10022. It has to end
    // first, since the page's own event takes the page away.
    expect([await end(id === 10022 ? 10061 : 10022), await end(id)]).toEqual([true, false]);
  },
);

test('events that a role finds under way end for it when they end for all', async () => {
  const { world } = await login();
  const { 10014: treasure, 10016: race, 10019: market } = user.activity.models;
  const seen = new Set<number>();
  // Eight jumps of five days cover 40 days. The events need not run at the same time, so seen
  // gathers those met at least once.
  for (let i = 0; i < 8; i++) {
    runCommand(world, '/clock', '{"days":5}');
    await advance(1100);
    for (const [model, left] of [[treasure, treasure.remainCountdown], [race, race.remainCountdown], [market, market.updateCountDown]] as const) {
      if (!model.isExist) continue;
      seen.add(model.data!.id);
      // The countdown goes on between messages, so it may differ from rs by a little, but by less
      // than three seconds.
      expect(Math.abs(left - model.data!.rs)).toBeLessThan(3);
    }
  }
  // Without this the test would also pass if none of the events had ever been under way.
  expect(seen.size).toBe(3);
});
