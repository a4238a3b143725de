/*
 * Plays the shop through from login to purchase against a simulated game server. Each test logs in
 * with the bag and levels it needs, acts through services, the store or taps on the stage, and
 * then compares what the player sees or owns. Time moves by hand: advance runs the client's loop,
 * pass sets the server's clock forward. Answers can be held back through world.faults.late, which
 * is how the tests reach the moments between a request and its answer.
 */
import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { pass } from '../../../standin/game/clock.ts';
import { handlers, hourOf } from '../../../standin/game/game.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { table } from '../../../standin/tables.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { after, now } from '../../engine/loop.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ShopLimit, ShopUnlock } from './goods.ts';
import { type Good, ShopConfig } from './ShopConfig.ts';
import type { ShopItemView } from './ShopItemView.ts';

const SUPPLY = 2001;
const STOCK = 2003;
/** Shops by their systems. */
const SHOP = 2001;
const ARENA_SHOP = 11001;
/**
 * Five may be bought, yet a batch is ten, so that the limit and the batch can each be the smaller
 * number.
 */
const GOOD: Good = { index: 1, item: '1001:5', price: '2:100', sequence: 1, limittype: 2, limitnum: 5, batchnum: 10, discount: 0 };

test('limits, batches and conditions', async () => {
  await login({ player: { level: 25 }, levels: { passed: 100 } });
  const bought = (n: number) => ({ id: 1, tbn: { 1: n } });
  // 5 - 0 leaves 5 and 5 - 5 leaves 0; 5 - 9 would be -4, but what remains never falls below 0.
  expect([0, 5, 9].map((n) => ShopLimit.computeLimit(GOOD, bought(n)))).toEqual([5, 0, 0]);
  // Without a limit type the count of earlier purchases doesn't matter: the answer is -1, for no
  // limit.
  expect(ShopLimit.computeLimit({ ...GOOD, limittype: 0 }, bought(9))).toBe(-1);
  // With 3 left the batch of 10 shrinks to 3; with -1, no limit, it stays whole.
  expect([3, -1].map((remaining) => ShopLimit.getBatchNum(GOOD, remaining))).toEqual([3, 10]);
  expect(ShopLimit.getBatchNum({ ...GOOD, batchnum: -1 }, 3)).toBe(1);
  // Both conditions ask for passed levels, 28 to buy and 5 to be listed, and 100 are passed. So
  // only unlocklv decides below: 20 lets a player of level 25 in, 26 does not.
  const locked = { ...GOOD, condition: '101:28', showcond: '101:5', unlocklv: 20 };
  expect(ShopUnlock.computeUnlock(locked)).toBe(true);
  expect(ShopUnlock.computeUnlock({ ...locked, unlocklv: 26 }, true)).toBe(false);
  expect(ShopUnlock.reasonOf({ ...locked, unlocklv: 26 })).toContain('26');
  // A good that has a condition but an empty showcond yields no pair to check, and is therefore
  // not listed.
  expect(ShopUnlock.computeUnlock({ ...locked, showcond: '' }, true)).toBe(false);
});

test('what is bought is paid, counted and there on both sides, on good lines and bad ones', async () => {
  const { world, role, until } = await login({ bag: { 1: '1000' }, levels: { passed: 5 } });
  await drill(world, 3152, () => services.shop.purchase(STOCK, 3, 1));
  // One purchase costs 60 of item 1, 1000 - 60 = 940. The first value is the server's count, the
  // second the client's, and both must agree.
  expect([role.parts.bag[1], user.resource.diamond, user.bag.getCount(1003)]).toEqual(['940', '940', '2']);
  const refuse = vi.spyOn(console, 'warn').mockImplementation(() => {});
  await expect(until(user.shop.purchase(STOCK, 12, 1))).rejects.toMatchObject({ state: 1001 });
  expect(refuse).toHaveBeenCalled();
});

test('who buys books reads how many, though their icon tells the gold they bring; who lacks the price finds a grey button', async () => {
  const { until } = await login({ bag: { 2: '150' }, levels: { passed: 5 } });
  // once its code is here, no change of scenes can call it off
  await until(loadView('ShopCartView'));
  await advance(500);
  const looks = [];
  for (const price of ['2:100', '2:200']) {
    // The view isn't awaited here; the half second that follows gives it time to open.
    void openView('ShopCartView', { item: { ...GOOD, price }, pageId: STOCK });
    await advance(500);
    const view = viewOf('ShopCartView')!;
    looks.push([view.labName.text, view.btnBuy.isOff]);
    view.closeWidget();
    await advance(500);
  }
  // The bag holds 150 of item 2: enough for a price of 100, too little for 200. The count of 5
  // comes from the good's item, '1001:5'.
  expect(looks).toEqual([['训练手册 ×5', false], ['训练手册 ×5', true]]);
});

test('who chooses the next purchase while the last one is on its way sees what that has left', async () => {
  const { world, until } = await login({ bag: { 1: '5000', 2: '90000' }, levels: { passed: 5 } });
  await Promise.all([until(loadView('ShopCartView')), until(user.shop.loadData())]);
  // A good with a limit of one is used up by the purchase under way, so everything shown about it
  // has to change.
  const good = ShopConfig.getGoods(SUPPLY).find((one) => one.limitnum === 1)!;
  await advance(500);
  // The answer takes 2000 ms. The first look comes after 1000, while it is still out, the second
  // after 2500, when it has arrived.
  world.faults.late = 2000;
  void services.shop.purchase(SUPPLY, good.index, 1);
  void openView('ShopCartView', { item: good, pageId: SUPPLY });
  await advance(1000);
  const { labLimit, labCount, btnBuy } = viewOf('ShopCartView')!;
  const seen = () => [labLimit.text, labCount.text, btnBuy.isOff];
  const before = seen();
  await advance(1500);
  // Only the fact of a change is checked for limit, count and button, not the new texts.
  expect(seen().map((value, place) => value !== before[place])).toEqual([true, true, true]);
});

test('who turns to another ware, seen beside the window of the first one, has it with the second tap', async () => {
  const { until } = await login({ bag: { 1: '1000', 2: '100000' }, levels: { passed: 100 } });
  await until(loadView('ShopCartView'));
  await until(openView('ShopMainView'));
  await advance(1500);
  const wares = rowsIn<ShopItemView>(viewOf('ShopMainView')!.grpList);
  // The first and the fifth ware are used. Their places are fixed on the stage beforehand, so a
  // tap hits whatever lies on top there, as a finger would, be it the ware or an open window.
  const [first, , , , other] = wares.map(({ btnBuy }) => btnBuy.toStage(btnBuy.width / 2, btnBuy.height / 2));
  const shown = [];
  for (const place of [first, other, other]) {
    tap(place);
    await advance(600);
    shown.push(viewOf('ShopCartView')?.good?.index);
  }
  // The first tap opens the window of ware 0, the second only closes it, and the third opens the
  // window of ware 4.
  expect(shown).toEqual([wares[0].data.index, undefined, wares[4].data.index]);
});

test('while new wares are on their way, nobody chooses one that is about to go', async () => {
  const { world, until } = await login({ bag: { 1: '1000', 2: '100000' }, levels: { passed: 100 } });
  await until(loadView('ShopCartView'));
  await until(openView('ShopMainView'));
  await advance(1500);
  const { bar, grpList } = viewOf('ShopMainView')!;
  const [{ btnBuy }] = rowsIn<ShopItemView>(grpList);
  const place = btnBuy.toStage(btnBuy.width / 2, btnBuy.height / 2);
  world.faults.late = 1000;
  // The new wares are due 1000 ms after this tap. The first tap on a ware comes at 600 and must do
  // nothing; the second comes at 2100, when the new lot is there, and must open the window.
  tap(bar.btnRefresh);
  const isChosen = [];
  for (let taps = 0; taps < 2; taps++) {
    await advance(600);
    tap(place);
    await advance(900);
    isChosen.push(viewOf('ShopCartView') !== undefined);
  }
  expect(isChosen).toEqual([false, true]);
});

test('whoever taps on steadily for new wares sees each lot before it goes', async () => {
  const { until } = await login({ levels: { passed: 100 } });
  await until(openView('ShopMainView'));
  await advance(1500);
  const { btnRefresh } = viewOf('ShopMainView')!.bar;
  const place = btnRefresh.toStage(btnRefresh.width / 2, btnRefresh.height / 2);
  const seen: number[] = [];
  let came = now();
  // Instead of asking the server, each refresh notes how long the last lot was on show, then takes
  // 600 ms of the loop's time to bring the next one.
  const refresh = vi.spyOn(user.shop, 'refresh').mockImplementation(async () => {
    seen.push(now() - came);
    await new Promise<void>((done) => void after(600, done));
    came = now();
  });
  for (let taps = 0; taps < 12; taps++) {
    tap(place);
    await advance(750);
  }
  // Twelve taps 750 ms apart must still lead to at least five refreshes, so the pause may not
  // swallow them all.
  expect(seen.length).toBeGreaterThan(4);
  // The first entry is left out, since it counts from the start of the test and not from the
  // arrival of a lot. The others must show at least 300 ms.
  expect(Math.min(...seen.slice(1))).toBeGreaterThanOrEqual(300);
  refresh.mockRestore();
});

test('what is sold out keeps its place while the shop is open: nothing else slides under the finger', async () => {
  const { until } = await login({ bag: { 1: '100000', 2: '9000000' }, levels: { passed: 60 } });
  const placesOf = async () => {
    await until(openView('ShopMainView'));
    await advance(1000);
    const { itemList } = viewOf('ShopMainView')!.grpList.getComponent(ListBind)!.itemList;
    // The reader is returned rather than its result, so the same open list can be read again after
    // the purchase. For each of the first four places it gives the ware's index and whether it is
    // marked as sold.
    return () => [0, 1, 2, 3].map((place) => itemList.rowAt(place) as ShopItemView).map(({ data, grpSold }) => [data.index, grpSold.visible]);
  };
  const places = await placesOf();
  const before = places();
  const [[first]] = before;
  const good = ShopConfig.getGoods(SUPPLY).find(({ index }) => index === first)!;
  // Buying the whole limit at once is what sells the ware out.
  await until(services.shop.purchase(SUPPLY, good.index, good.limitnum, false));
  await advance(500);
  // The ware stays in place 0 and is now marked as sold; the other three are as they were.
  expect(places()).toEqual([[first, true], ...before.slice(1)]);
  viewOf('ShopMainView')!.closeWidget();
  await advance(500);
  // Opening the shop again sorts it anew: what stood second before now comes first.
  expect((await placesOf())()[0]).toEqual(before[1]);
});

test('a page refreshes by the clock and for free or money, and the shop says so until it is looked at', async () => {
  const { world, until } = await login({ bag: { 1: '1000' }, levels: { passed: 5 } });
  const page = ShopConfig.getPage(SUPPLY)!;
  for (let i = 0; i < 4; i++) await until(user.shop.refresh(SUPPLY, true));
  await advance(50);
  // Four refreshes took 20 of the 1000 in all, and the next one costs 40 of item 1.
  expect([user.resource.diamond, services.shop.computedResetCost(page)]).toEqual(['980', [1, 40]]);
  expect(services.shop.getShopUpdateHourRed).toBe(false);
  pass(world, { hours: 7 });
  // The server's clock has jumped; the client needs a little time of its own to notice.
  await advance(1200);
  expect(services.shop.getShopUpdateHourRed).toBe(true);
  // also when the line was gone meanwhile
  await until(user.shop.loadData());
  expect(services.shop.getShopUpdateHourRed).toBe(true);
  await until(openView('ShopMainView'));
  await advance(300);
  // Opening the shop counts as looking at it and clears the mark.
  expect(services.shop.getShopUpdateHourRed).toBe(false);
  const { curPageData } = viewOf('ShopMainView')!;
  expect(curPageData.length).toBeGreaterThan(8);
  viewOf('ShopMainView')!.closeWidget();
  expect(services.shop.getShopTabRed(page)).toBe(false);
  // what can't be entered yet would never be looked at
  pass(world, { days: 1 });
  await advance(1200);
  // A day later the shop that can be entered is marked again, while the arena's shop has no entry
  // at all.
  expect([SHOP, ARENA_SHOP].map((system) => services.shop.updateHourRed.get(system))).toEqual([true, undefined]);
});

test('it refreshes at the hours that it names', async () => {
  const { world } = await login();
  // Hours are padded to five characters, '9:00' to '09:00', to match the form in which hourOf
  // gives them.
  const hours = table('shop_page')[2001].timing.split(';').map((clock) => `${clock.padStart(5, '0')}`);
  const next = () => {
    const { cd } = (handlers.get(3151)!(world.playing()[0], {}) as { sl: { id: number; cd?: number }[] }).sl.find(({ id }) => id === 2001)!;
    // The server tells the seconds left until the next refresh; one more puts the clock just past
    // it, so that the following call finds the hour after.
    pass(world, { seconds: cd! + 1 });
    return hourOf(world.now());
  };
  expect(hours.map(next)).toEqual(hours);
});

test('what a page offers, its server sells', async () => {
  const goods = Object.values(table('shop_page')).flatMap(({ page }) => Object.values(table(`shop_${page}`)));
  // The number before each colon in a price is what it is paid with: '2:100' yields 2. The player
  // gets a billion of each, so that money rules nothing out.
  const rich = Object.fromEntries(goods.flatMap(({ price }) => String(price).match(/\d+(?=:)/g)!.map((id) => [id, '1000000000'])));
  const stars = Object.fromEntries(Object.keys(table('firejourney_barrier')).map((id) => [id, 3]));
  const { until, world } = await login({ player: { level: 60 }, levels: { passed: 100 }, bag: rich, expedition: { stars } });
  // their pages sell as long as they run
  for (const id of [10032, 10039, 10045, 10052, 10060]) runCommand(world, '/activity', JSON.stringify({ id, state: 'open' }));
  const comeback = 15661;
  const bought = new Map<string, number>();
  for (const page of ShopConfig.pageList.filter(({ pageid }) => pageid !== comeback)) {
    // A condition without a showcond would keep a good off the list for good, so no such line may
    // exist in these tables.
    expect(ShopConfig.getPageSection(page.page).filter(({ condition, showcond }) => condition && !showcond)).toEqual([]);
    // what the legion pays with lies in no bag
    const canBuy = (good: Good) => services.shop.isConditionUnlock(good) && services.shop.getPrice(good).every(([id, each]) => ItemUtils.isEnough(id, each));
    for (const good of services.shop.getShopItems(page).filter(canBuy)) {
      // A refusal by the server rejects here and fails the test, which makes each purchase a check
      // of one line.
      await until(user.shop.purchase(page.pageid, good.index, 1, false));
      // Purchases are counted by the kind of their condition: '101:28' counts under 101, an empty
      // condition under ''.
      const kind = String(good.condition).split(':')[0];
      bought.set(kind, (bought.get(kind) ?? 0) + 1);
    }
  }
  // Guards against passing with little bought: goods without a condition and goods of kinds 101,
  // 104 and 105 must have been among the purchases.
  expect([...bought.keys()]).toEqual(expect.arrayContaining(['', '101', '104', '105']));
});
