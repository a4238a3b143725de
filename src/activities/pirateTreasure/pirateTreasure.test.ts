/*
 * Plays the treasure hunt against a simulated game server, whose draws are fixed through
 * `world.random`, while `advance` moves time on. Each test begins with `join`, which logs in,
 * opens the event and puts spies in place of what would float or pop up. Some steps send requests
 * to that server, others write a record straight into the model with `updateByServer` to set
 * floors and cells directly.
 */
import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { i18n } from '../../core/i18n.ts';
import { pauseBegins } from '../../core/turns.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { floatedAwards } from '../../ui/items/testing.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { PirateTreasureView } from './PirateTreasureView.ts';
import { PirateTreasureTab, PirateTreasureViewModel } from './PirateTreasureViewModel.ts';

const SHOVEL = 4871;
/**
 * Long enough for a dig to end; the 300 ms that the tests wait after a tap are enough for the
 * reply alone.
 */
const DIG_MS = 1500;
/** Draws the last that lies hidden: the way down, as long as it is. */
const LAST = 0.9999;

async function join(bag: Record<number, string> = {}, passed = 20) {
  const game = await login({ levels: { passed }, bag });
  for (const state of ['gone', 'open']) runCommand(game.world, '/activity', JSON.stringify({ id: 10037, state, seconds: 600_000 }));
  await advance(1500);
  const shown = vi.spyOn(ItemUtils, 'showOpened').mockImplementation(() => {});
  const floated = floatedAwards();
  // Sends what a pack brings to the same place as other awards, so that `floated` counts both.
  vi.spyOn(ItemUtils, 'showPaid').mockImplementation(ItemUtils.showItems);
  const told = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  return { ...game, model: PirateTreasureViewModel.getInst(), shown, floated, told };
}

async function openBoard() {
  await openView('PirateTreasureMainView', { index: PirateTreasureTab.TREASURE });
  await advance(300);
  return viewOf('PirateTreasureMainView')!.grpSubView.children.at(-1) as PirateTreasureView;
}

test('each cell that is tapped is dug up, and shows its award then; a lost reply leaves the beach free', async () => {
  const { model, world, role, floated } = await join();
  const page = await openBoard();
  const held = Number(role.parts.bag[SHOVEL]);
  vi.spyOn(world, 'random').mockReturnValue(0);
  void page.tapCell(3);
  void page.tapCell(4);
  await advance(300);
  // Both replies are in and two shovels are spent, but nothing floats, as the digs still run.
  expect([floated.mock.calls.length, ...[2, 3].map((cell) => model.drawAwardDatas[cell].isDraw), role.parts.bag[SHOVEL]]).toEqual([0, true, true, String(held - 2)]);
  await advance(DIG_MS);
  // One call for two cells: the finds are held until the last dig ends.
  expect(floated.mock.calls).toEqual([[[expect.objectContaining({ k: 1002 })]]]);

  // The server no longer answers draws, so the request fails within the minute; the next one must
  // work as usual.
  world.faults.silent.add(2175);
  const lost = model.reqDrawAward(6).catch(() => 'lost');
  await advance(60_000);
  expect(await lost).toBe('lost');
  world.faults.silent.clear();
  void model.reqDrawAward(7);
  await advance(300);
  expect(model.drawAwardDatas[6].isDraw).toBe(true);
});

test('the way down brings the chosen prize, and asks before awards are left behind', async () => {
  const { model, world, told, until } = await join();
  await until(openView('PirateTreasureFinalView'));
  await advance(400);
  const choice = viewOf('PirateTreasureFinalView')!;
  const second = () => model.finalReward[1];
  const tapSecond = () => tap(rowsIn(choice.grpList)[1]);
  tapSecond();
  await advance(100);
  expect([second().isSel, viewOf('BagItemDetailView')]).toEqual([true, undefined]);
  // a second tap tells what it is
  tapSecond();
  await advance(100);
  expect(viewOf('BagItemDetailView')).toBeDefined();
  closeView('BagItemDetailView');
  await until(model.reqChooseFinalId());
  vi.spyOn(world, 'random').mockReturnValue(LAST);
  await until(model.reqDrawAward(1));
  expect([model.isGetFinalAward, model.drawAwardDatas[0].isPortal, model.curChooseFinalAward?.k]).toEqual([true, true, 1022]);
  const page = await openBoard();
  page.chooseFinal();
  expect(told).toHaveBeenLastCalledWith(i18n(8261));
  const asked = vi.spyOn(CommonUtils, 'showCommonTipView').mockImplementation(() => {});
  page.tapCell(1);
  // Awards still lie on floor 1, so the question comes first and the floor stays.
  expect([asked.mock.calls.length, model.record!.f]).toEqual([1, 1]);
  // Answers OK in the player's place; the descent is under way from here until its reply.
  const goes = asked.mock.lastCall![0].okCallBack!() as Promise<void>;
  // a cell that is tapped meanwhile isn't dug up down there
  void page.tapCell(2);
  await until(goes);
  await advance(300);
  // The tap on cell 2 was dropped, so floor 2 has no finds; the chosen prize 2 is carried along.
  expect([model.record!.f, model.isGetFinalAward, model.record!.fi, Object.keys(model.record!.cls!)]).toEqual([2, false, 2, []]);
  // the shovel finds it, not the note beside the prize
  await advance(300);
  void page.tapCell(1);
  await advance(300);
  expect([model.isGetFinalAward, page.grpRece.visible]).toEqual([true, false]);
  await advance(DIG_MS);
  expect(page.grpRece.visible).toBe(true);
});

test('who taps on at the way down digs nothing on the next floor', async () => {
  const { model } = await join();
  const page = await openBoard();
  const store = model.getModel();
  // 99 is the id of no award, so cell 1 counts as the way down.
  store.updateByServer({ cls: { 1: 99 } });
  // Changes the floor at once and without a request, so the view model's own lock plays no part
  // and the view has to hold the taps back.
  vi.spyOn(model, 'reqTransfer').mockImplementation(() => store.updateByServer({ f: 2, cls: {} }));
  const dig = vi.spyOn(model, 'reqDrawAward').mockResolvedValue();
  await advance(DIG_MS);
  const dug = [];
  for (let taps = 0; taps < 3; taps++) {
    tap(page.grpList.children[0].toStage(60, 60));
    await advance(600);
    dug.push(dig.mock.calls.length);
  }
  // The first tap goes down, the second, 600 ms later, is swallowed, and the third digs.
  expect(dug).toEqual([0, 0, 1]);
});

test('tiers: past ones go, the last stays, and only that of the floor can be chosen from', async () => {
  const { model, until } = await join();
  const store = model.getModel();
  const at = (f: number, tier: number) => {
    store.updateByServer({ f });
    model.setCurFinalId(tier);
    return [model.tabFinalDatas.map(({ id }) => id), model.judeCurIsMeetCus];
  };
  // On floor 6 the first tier is past: it leaves the tabs and can't be chosen from. On floor 40
  // the third stays, being the last.
  expect([at(5, 1), at(6, 1), at(7, 2), at(7, 3), at(40, 3)]).toEqual([[[1, 2, 3], true], [[2, 3], false], [[2, 3], true], [[2, 3], false], [[3], true]]);
  // on the last tier's floor nothing is asked; the server, which knows better, refuses
  store.updateByServer({ f: 11 });
  await expect(until(model.reqTransfer() as Promise<void>)).rejects.toMatchObject({ state: 1001 });
  // every cell but the way down is dug up
  store.updateByServer({ cs: 3, cls: { 1: 5, 2: 99, 3: 8 } });
  // Two of three cells hold awards, 5 and 8, and 3 - 1 = 2.
  expect(model.judeIsGetAllSmallAward).toBe(true);
});

test('who lacks shovels is told; tasks and packs bring them, and what is sold out comes last', async () => {
  const { model, told, floated, shown, role, until } = await join({ 21: '100' });
  const held = Number(role.parts.bag[SHOVEL]);
  // One shovel more than the player holds, so the draw is refused before anything is sent.
  model.getModel().updateByServer({ init: { ...model.record!.init!, item: [{ k: SHOVEL, v: held + 1 }] } });
  await until(model.reqDrawAward(1));
  // The red dot stays, as it asks for any shovel at all, not for the full price.
  expect([told.mock.lastCall, model.hasDrawPropRed, role.parts.bag[SHOVEL]]).toEqual([[i18n(8061, '铁铲')], true, String(held)]);
  expect([model.hasCanReceTaskAwardRed, model.hasCanRecePackRed]).toEqual([true, true]);
  await until(model.reqDayTaskAward(1));
  await until(model.reqReceOrCost(model.packDatas[0].confData) as Promise<void>);
  // The free pack, tid 1, is sold out now and has moved from first to last.
  expect([model.hasCanReceTaskAwardRed, model.hasCanRecePackRed, model.packDatas.at(-1)!.confData.tid, model.dayTaskDatas.at(-1)!.id]).toEqual([false, false, 1, 1]);
  expect([floated.mock.calls.length, role.parts.bag[SHOVEL]]).toEqual([2, String(held + 3)]);
  await until(model.getModel().buy(model.record!.init!.pid));
  await advance(200);
  expect([model.record!.b, shown.mock.calls.length, role.parts.bag[SHOVEL]]).toEqual([1, 1, String(held + 63)]);
});

test('the event is announced once, from its pass level on, unless the player wants no more of it', async () => {
  const { model, until } = await join({}, 20);
  await loadView('PirateTreasurePrePopView');
  const isAnnounced = async () => {
    model.judePopPirateTreasure();
    model.judePopPirateTreasure();
    await advance(2000, 50);
    pauseBegins();
    await advance(10_000, 100);
    return viewOf('PirateTreasurePrePopView') !== undefined;
  };
  expect(await isAnnounced()).toBe(false);
  // Now the player's 20 levels are enough; but `reTick` then sets `rd` to 1, which keeps the event
  // quiet.
  Object.assign(model.record!.actTemp!, { ul: 10 });
  await until(model.reTick());
  expect([model.record!.rd, await isAnnounced()]).toEqual([1, false]);
  await until(model.reTick());
  await openView('PirateTreasureMainView');
  // Announcements are wanted again, but another window is open, so the offer is put off.
  expect([model.record!.rd, await isAnnounced()]).toEqual([0, false]);
  closeView('PirateTreasureMainView');
  // offers have had their turn meanwhile
  await advance(300_000, 500);
  pauseBegins();
  await advance(2000);
  // The model wasn't asked again: the offer that was put off comes by itself.
  expect(viewOf('PirateTreasurePrePopView')).toBeDefined();
  closeView('PirateTreasurePrePopView');
  // `isPop` is set now, so it doesn't come again.
  expect(await isAnnounced()).toBe(false);
});
