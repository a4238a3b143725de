import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, lift, move, press, tap } from '../../engine/testing.ts';
import { SocketClient } from '../../framework/network/SocketClient.ts';
import { singleton } from '../../framework/singleton.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { floatedAwards } from '../../ui/items/testing.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { ScratchCardTaskView } from './ScratchCardTaskView.ts';
import type { ScratchCardView } from './ScratchCardView.ts';
import { CardTab, ScratchCardViewModel } from './ScratchCardViewModel.ts';

const CARD = 4861;
const GIFT_COINS = 21;
const REVEAL_MS = 2000;

async function join(bag: Record<number, string> = {}) {
  const game = await login({ levels: { passed: 20 }, bag });
  // a new round, so that this is its first day
  for (const state of ['gone', 'open']) runCommand(game.world, '/activity', JSON.stringify({ id: 10035, state, seconds: 600_000 }));
  await advance(1500);
  // the result opens at its moment, whether its code is there or not
  await loadView('ScratchCardGetView');
  const floated = floatedAwards();
  const shown = vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  const told = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  return { ...game, model: ScratchCardViewModel.getInst(), floated, shown, told };
}

async function openPage<Page>(index: number = CardTab.scratch) {
  await openView('ScratchCardMainView', { index });
  await advance(300);
  return viewOf('ScratchCardMainView')!.contentGrp.children.at(-1) as Page;
}

/** The next numbers of the server. */
const scratching = (world: { random(): number }, ...numbers: number[]) =>
  vi.spyOn(world, 'random').mockImplementation(() => ((numbers.shift() ?? 157) - 99.5) / 900);

test('a card wins by its number, shows it once it is scratched, and takes no second tap before', async () => {
  const { model, role, world } = await join();
  const page = await openPage<ScratchCardView>();
  const held = Number(role.parts.bag[CARD]);
  scratching(world, 777);
  void page.sratchcardFunc();
  void page.sratchcardFunc();
  await advance(400);
  void page.sratchcardFunc();
  expect([model.isPlayTween, page.clickGrp.visible, page.curValueTxt.text, viewOf('ScratchCardGetView')]).toEqual([true, false, '0', undefined]);
  await advance(REVEAL_MS);
  expect(page.curValueTxt.text).toBe('600');
  const result = viewOf('ScratchCardGetView')!;
  expect([result.totalTxt.text, model.curValue, model.historyValue, role.parts.bag[CARD]]).toEqual(['', 600, '600', String(held - 1)]);
  expect(model.rewardShowList).toEqual([expect.objectContaining({ id: 12 })]);
  closeView('ScratchCardGetView');
  expect([page.clickGrp.visible, page.card.isOpen]).toEqual([true, false]);
});

test('whoever rubs a card may end beside it', async () => {
  const { role } = await join();
  const { clickGrp2 } = await openPage<ScratchCardView>();
  const held = Number(role.parts.bag[CARD]);
  await advance(1000);
  press(clickGrp2);
  move({ x: 600, y: 900 });
  lift();
  await advance(1200);
  // rubbing on takes no other card
  press(clickGrp2);
  move({ x: 200, y: 500 });
  await advance(REVEAL_MS);
  expect(viewOf('ScratchCardGetView')).toBeDefined();
  lift();
  await advance(1000);
  expect(role.parts.bag[CARD]).toBe(String(held - 1));
});

test('who leaves while scratching reads what it has brought; a lost reply leaves the card free', async () => {
  const { model, world, until, floated } = await join({ [CARD]: '30' });
  const page = await openPage<ScratchCardView>();
  page.selectGrp.updateSelect(true);
  scratching(world, 888, 123, 112);
  void page.sratchcardFunc();
  await advance(500);
  closeView('ScratchCardMainView');
  await advance(REVEAL_MS);
  expect([viewOf('ScratchCardGetView'), model.isPlayTween]).toEqual([undefined, false]);
  expect(floated).toHaveBeenCalledOnce();

  world.faults.silent.add(2170);
  await expect(until(model.scraping(1))).rejects.toBeDefined();
  world.faults.silent.clear();
  await until(singleton(SocketClient).caughtUp());
  await until(model.scraping(1));
  expect(model.curValue).toBe(2430);
});

test('the result opens over no window that players have opened while the card was scratched', async () => {
  const { world, floated, until } = await join();
  const page = await openPage<ScratchCardView>();
  scratching(world, 777);
  void page.sratchcardFunc();
  await advance(400);
  tap({ x: 360, y: 1 });
  await until(openView('ScratchCardRewardView'));
  await advance(REVEAL_MS);
  expect([viewOf('ScratchCardGetView'), floated.mock.calls.length]).toEqual([undefined, 1]);
});

test('ten cards need the price of ten', async () => {
  const { model, told, role, until } = await join();
  const held = role.parts.bag[CARD];
  await until(model.scraping(10));
  expect([told.mock.calls, model.isShowScratchCard, role.parts.bag[CARD]]).toEqual([[[i18n(741)]], true, held]);
});

test('tasks of later days wait; those of today bring cards', async () => {
  const { model, floated, told, until, world } = await join();
  const page = await openPage<ScratchCardTaskView>(CardTab.tasks);
  page.tab.onButtonClick(1);
  expect([page.tab.currentIndex, told.mock.lastCall, model.isShowTaskRedByDay(1)]).toEqual([0, [i18n(7092)], true]);
  await expect(until(model.getMissionReward(201))).rejects.toMatchObject({ state: 1001 });
  await until(model.getMissionReward(101));
  expect([floated.mock.calls, model.isShowTaskRed]).toEqual([[[[{ k: CARD, v: '2' }]]], false]);
  expect(model.getTaskShowList(1, true).map(({ id }) => id)).toEqual([102, 103, 101]);
  runCommand(world, '/clock', '{"days":1}');
  await advance(1500);
  page.tab.onButtonClick(1);
  expect([model.openDay, page.tab.currentIndex]).toEqual([2, 1]);
});

test('the goods of a pack open the window of awards, also when a task was claimed while it was paid', async () => {
  const { model, floated, shown, until } = await join({ [GIFT_COINS]: '50' });
  const [pack] = model.packShowList;
  const paid = model.getModel().buy(pack.p);
  await until(model.getMissionReward(101));
  await until(paid);
  await advance(200);
  expect([model.getPackHasBuyCount(pack.id), shown.mock.calls.length]).toEqual([1, 1]);
  expect(floated.mock.calls).toHaveLength(1);
});

test('the chosen rewards change what cards win; both rankings list all places with their awards', async () => {
  const { model, until, role } = await join();
  role.parts.scratchCard.lv = 90_000;
  const first = () => model.getPrize(model.scratchShowList[0])!.rw.k;
  expect(first()).toBe(1214);
  await until(model.selectRewardType(3));
  expect([first(), model.curRule]).toEqual([1022, 3306]);
  services.scratchCard.openScratchCardView(CardTab.rankings);
  while (!user.rank.rankDataMap.has(19)) await advance(100);
  expect(user.rank.rankDataMap.get(19)!.me?.r).toBe(1);
  const places = model.getRankShowList(19);
  expect([places.length, places[0].curValueDesc, places[49].inRank]).toEqual([50, i18n(3310, 90_000), false]);
  expect([model.getRewardByRank(3, 20)?.ty, model.getRewardByRank(3, 19)?.ty, model.getRewardByRank(51, 19)]).toEqual([1, 0, undefined]);
});
