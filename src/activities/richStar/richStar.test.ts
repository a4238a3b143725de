import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { floatedAwards } from '../../ui/items/testing.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { RichStarView } from './RichStarView.ts';
import { RichStarViewModel, Throw } from './RichStarViewModel.ts';

const [DIE, REMOTE, TICKET] = [4811, 4812, 4813];

async function join(bag: Record<number, string> = {}, richStar: object = {}) {
  const game = await login({ levels: { passed: 20 }, bag, richStar });
  runCommand(game.world, '/activity', JSON.stringify({ id: 10047, state: 'open' }));
  await advance(1500);
  const floated = floatedAwards();
  vi.spyOn(ItemUtils, 'showPaid').mockImplementation((awards) => ItemUtils.showAward(awards));
  const told = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  return { ...game, model: RichStarViewModel.getInst(), floated, told };
}

async function openBoard() {
  await openView('RichStarMainView');
  await advance(300);
  return viewOf('RichStarMainView')!.contentGrp.children.at(-1) as RichStarView;
}

/** The next throws of the server. */
const throwing = (world: { random(): number }, ...faces: number[]) =>
  vi.spyOn(world, 'random').mockImplementation(() => ((faces.shift() ?? 1) - 0.5) / 6);

test('the piece walks as far as the die says, and only then its award shows', async () => {
  const { model, role, world, floated, told } = await join();
  const board = await openBoard();
  const held = Number(role.parts.bag[DIE]);
  throwing(world, 4, 1);
  board.onThrow(Throw.normal);
  await advance(600);
  expect([model.record!.cp, model.isPlaying, floated.mock.calls.length]).toEqual([4, true, 0]);
  // it is busy
  board.onThrow(Throw.normal);
  await advance(4000);
  expect([model.isPlaying, floated.mock.calls, Number(role.parts.bag[DIE])]).toEqual([false, [[[{ k: 1, v: '10' }]]], held - 1]);

  // a special cell: its six next ones bring twice as much
  board.onThrow(Throw.normal);
  await advance(4000);
  expect([told.mock.lastCall, model.record!.nd, floated.mock.calls.length]).toEqual([[i18n(3725)], 1, 1]);
  throwing(world, 1);
  board.onThrow(Throw.normal);
  await advance(4000);
  expect([floated.mock.lastCall![0], model.record!.nd]).toEqual([[{ k: 1012, v: '10' }], 0]);
});

test('who leaves in the middle of a throw reads what it has brought; a lost reply leaves the board free', async () => {
  const { model, role, world, floated, until } = await join({ [REMOTE]: '3' });
  const board = await openBoard();
  throwing(world, 2);
  board.onThrow(Throw.normal);
  await advance(500);
  closeView('RichStarMainView');
  await advance(200);
  const again = await openBoard();
  expect([floated.mock.calls.length, model.isPlaying]).toEqual([1, false]);
  await advance(200);
  expect([again.player.x, again.player.y]).toEqual([219 + 67, 688 + 36]);

  world.faults.silent.add(2211);
  await expect(until(model.throwPowerFul(6) as Promise<void>)).rejects.toBeDefined();
  world.faults.silent.clear();
  expect(model.isPlaying).toBe(false);
  await until(model.throwPowerFul(6) as Promise<void>);
  await advance(4000);
  expect([model.record!.cp, role.parts.richStar.mn]).toEqual([8, 8]);
  expect(floated).toHaveBeenCalledWith([{ k: TICKET, v: '3' }]);
});

test('who throws again as the piece arrives sees it go on from there; a finger that was on its way to the dark button throws nothing', async () => {
  const { model, world } = await join({ [DIE]: '5' });
  const board = await openBoard();
  const run = vi.spyOn(board.player, 'run');
  throwing(world, 2, 3);
  board.onThrow(Throw.normal);
  await advance(500);
  while (model.isPlaying) await advance(10);
  tap(board.normalBtn.toStage(60, 30));
  expect(model.isPlaying).toBe(false);
  board.onThrow(Throw.normal);
  await advance(6000);
  const [[first], [second]] = run.mock.calls;
  expect([first.length, second.length, second[0]]).toEqual([2, 3, expect.not.objectContaining(first[0])]);
});

test('ten throws show their faces first; without dice the player is asked to buy some', async () => {
  const { model, role, world, until, floated, told } = await join({ 1: '1000' }, { td: 1 });
  await Promise.all([loadView('RichStarShowView'), loadView('RichStarExchangeView')]);
  const board = await openBoard();
  // the last one ends on the special cell
  throwing(world, 1, 2, 3, 4, 5, 6, 3, 3, 3, 5);
  board.onThrow(Throw.normal);
  await advance(2500);
  expect([viewOf('RichStarShowView')!.itemGrp.numChildren, floated.mock.calls.length, model.record!.cp]).toEqual([10, 0, 5]);
  closeView('RichStarShowView');
  expect([floated.mock.calls.length, told.mock.lastCall]).toEqual([1, [i18n(3725)]]);

  // two are left
  board.onThrow(Throw.normal);
  await advance(300);
  expect(viewOf('RichStarExchangeView')!.maxMin.getInput()).toBe(8);
  expect(model.computerNeedCost(8)).toEqual({ k: 1, v: 20 + 20 + 30 + 30 + 40 + 40 + 50 + 50 });
  await until(model.buyNormalNum(8) as Promise<void>);
  await advance(100);
  expect([viewOf('RichStarExchangeView'), role.parts.bag[DIE], model.record!.hbn]).toEqual([undefined, '10', 8]);
  role.parts.richStar.hbn = model.record!.hbn = 99;
  model.buyNormalNum(0);
  expect(told).toHaveBeenLastCalledWith(i18n(3722));
});

test('a throw does what the tick for ten says, though the server has yet to hear of that', async () => {
  const { model, role, world } = await join({}, { td: 1 });
  const held = Number(role.parts.bag[DIE]);
  const board = await openBoard();
  world.faults.late = 3000;
  tap(board.tenSelectGrp);
  await advance(600);
  expect(board.tenSelectGrp.selected).toBe(false);
  board.onThrow(Throw.normal);
  await advance(4000);
  expect([role.parts.bag[DIE], model.record!.td]).toEqual([String(held - 1), 0]);
});

test('the treasury is emptied reward by reward, then another kind can be chosen', async () => {
  const { model, role, until, told } = await join({ [TICKET]: '100' });
  const shown = vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  await until(model.drawType(2) as Promise<void>);
  await until(model.draw(0) as Promise<void>);
  expect([model.record!.rg!.length, model.allDrawNeedCost, shown.mock.lastCall![0]!.length]).toEqual([1, 90, 1]);
  model.drawType(3);
  expect(told).toHaveBeenLastCalledWith(i18n(3733, '军械装备'));
  await until(model.draw(1) as Promise<void>);
  expect([model.curRewardType, model.record!.rg, role.parts.bag[TICKET], model.isShowRotaryRed]).toEqual([0, [], '0', true]);
});

test('tasks, boxes and packs are claimed once, and what is done with comes last', async () => {
  const { model, role, world, until } = await join({ 21: '100' }, { mn: 160 });
  const shown = vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  const orders = () => [model.getTaskShowList(true)[0].id, model.getGiftShowList(true).at(-1)!.id];
  expect([model.isShowTaskRed, model.isShowGiftRed, ...orders()]).toEqual([true, true, 1, 6]);
  await until(model.getTaskReward(1) as Promise<void>);
  await until(model.getStepReward(1) as Promise<void>);
  await until(model.bugItemGift(1) as Promise<void>);
  expect(model.taskRewardShowList.map(({ canGet, hasGet }) => [canGet, hasGet])).toEqual([[true, true], [false, false], [false, false], [false, false]]);
  expect([model.isShowTaskRed, model.isShowGiftRed, model.getTaskShowList(true).at(-1)!.id, model.getGiftShowList(true).at(-1)!.id]).toEqual([false, false, 1, 1]);
  // the goods of a purchase come with the next record
  shown.mockClear();
  await until(model.bugItemGift(4) as Promise<void>);
  await advance(300);
  expect([model.getHsGotCount(4), model.getHsGotCount(1), shown.mock.calls.length]).toEqual([1, 1, 1]);
  await drill(world, 2207, () => model.skip());
  expect(role.parts.richStar.sk).toBe(model.record!.sk);
});

test('the ranking is asked for once, in one page', async () => {
  await join();
  const send = vi.spyOn(App.Socket, 'send');
  await openView('RichStarRewardMainView');
  await advance(1000);
  const asked = send.mock.calls.filter(([{ protoType }]) => protoType === 3351).map(([{ body }]) => body);
  expect([asked, user.rank.ranking(24)!.as.length]).toEqual([[{ type: 24, currPage: 1, size: 50 }], 50]);
});

test('dice come back by themselves, and the client asks for them once', async () => {
  const { model } = await join();
  const store = model.getModel();
  const asked = vi.spyOn(store, 'refreshNormalNum');
  store.updateByServer({ fncd: 1500 });
  store.onFixedUpdate(1);
  expect(asked).not.toHaveBeenCalled();
  store.onFixedUpdate(1);
  store.onFixedUpdate(1);
  expect(asked).toHaveBeenCalledOnce();
  store.updateByServer({ fncd: -1 });
  for (let second = 0; second < 3; second++) store.onFixedUpdate(1);
  expect([asked.mock.calls.length, store.fncd]).toEqual([1, -1]);
});
