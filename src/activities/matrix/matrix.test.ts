import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { i18n } from '../../core/i18n.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, tap } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { floatedAwards } from '../../ui/items/testing.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { AStar, PathGrid } from './AStar.ts';
import type { MatrixView } from './MatrixView.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

const PASS = 4896;

async function join() {
  const game = await login({ levels: { passed: 20 } });
  runCommand(game.world, '/activity', JSON.stringify({ id: 10039, state: 'open' }));
  await advance(1500);
  const floated = floatedAwards();
  const shown = vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  const told = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  return { ...game, model: MatrixViewModel.getInst(), floated, shown, told };
}

async function openMap() {
  await openView('MatrixMainView');
  await advance(300);
  return viewOf('MatrixMainView')!.contentGrp.children.at(-1) as MatrixView;
}

function pathOn(size: number, blocked: [number, number][], start: [number, number], end: [number, number]) {
  const grid = new PathGrid(size, size);
  for (const [x, y] of blocked) grid.setWalkable(x, y, false);
  grid.setStartNode(...start);
  grid.setEndNode(...end);
  const search = new AStar();
  return search.findPath(grid) && search.path.map(({ x, y }) => `${x}${y}`).join(' ');
}

test('the way is a shortest one, always the same, and never through what is blocked', () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  expect(pathOn(3, [], [1, 1], [1, 1])).toBe('11');
  expect(pathOn(3, [], [0, 0], [2, 2])).toBe('00 01 02 12 22');
  expect(pathOn(3, [[1, 0], [1, 1]], [0, 0], [2, 0])).toBe('00 01 02 12 22 21 20');
  expect(pathOn(3, [[2, 2]], [0, 0], [2, 2])).toBe(false);
  expect(pathOn(3, [[0, 0]], [0, 0], [2, 2])).toBe(false);
});

test('whoever taps on at a cell pays for no other one, also where the map has come along; the next one takes its tap at once', async () => {
  const { model } = await join();
  const map = await openMap();
  await advance(1000);
  const middleOf = (grid: number) => map.mapGrp.getChildByName(String(grid))!.toStage(118, 59);
  const { x } = middleOf(21);
  for (const grid of [21, 27, 33, 27]) {
    const place = middleOf(grid);
    for (let taps = 0; taps < 3; taps++) {
      tap(place);
      await advance(450);
    }
    expect(model.curPointVo).toBe(grid);
  }
  expect(middleOf(21).x).toBeLessThan(x);
});

test('whoever chooses a cell while the server is asked about the last one goes there when that is answered, unless the map has closed', async () => {
  const { model, world } = await join();
  const map = await openMap();
  world.faults.late = 1500;
  const go = (grid: number) => map.move({ grid, key: { k: 0, v: 0 }, eventId: model.getMapEvent(model.curFloor, grid)!.id });
  for (const [first, second, closes] of [[21, 17, false], [21, 15, true]] as const) {
    go(first);
    await advance(900);
    expect(model.curPointVo).not.toBe(first);
    go(second);
    if (closes) closeView('MatrixMainView');
    await advance(5000);
    expect(model.curPointVo).toBe(closes ? first : second);
  }
});

test('the commander enters cells for passes, asks before events, and stays usable after a lost reply', async () => {
  const { model, role, world, floated } = await join();
  await loadView('MatrixBoxView');
  const map = await openMap();
  const wish = (grid: number) => ({ grid, key: { k: 0, v: 0 }, eventId: model.getMapEvent(model.curFloor, grid)!.id });
  // he begins on 15; 17 has goods, 10 a turret
  expect([model.curPointVo, role.parts.bag[PASS]]).toEqual([15, '12']);
  world.faults.silent.add(2185);
  map.move(wish(17));
  await advance(60_000);
  world.faults.silent.clear();
  expect(model.curPointVo).toBe(15);
  floated.mockClear();
  map.move(wish(17));
  await advance(1500);
  expect([model.curPointVo, model.curTimeCount, floated.mock.calls.length]).toEqual([17, 1, 1]);

  // goes next to the turret first, and tells so
  map.move(wish(10));
  await advance(1500);
  expect([model.curPointVo, model.getIsDeals(10), viewOf('MatrixBoxView') !== undefined]).toEqual([11, false, true]);
  tap(viewOf('MatrixBoxView')!.buyBtn);
  await advance(1500);
  expect([model.curPointVo, model.curTimeCount, viewOf('MatrixBoxView')]).toEqual([10, 2, undefined]);

  // closed in the middle of a walk: its request is never sent
  map.move(wish(22));
  closeView('MatrixMainView');
  await advance(1500);
  expect(model.curPointVo).toBe(10);

  role.parts.bag[PASS] = '0';
  const asked = vi.spyOn(CommonUtils, 'showCommonTipView').mockImplementation(() => {});
  vi.spyOn(CommonUtils, 'computedGoods').mockReturnValue(false);
  const again = await openMap();
  again.move(wish(21));
  await advance(1500);
  expect([asked.mock.calls.length, model.getIsDeals(21)]).toEqual([1, false]);
});

test('a walk ends with its floor: no cell of the next one is paid for', async () => {
  const { model, role } = await join();
  const map = await openMap();
  map.move({ grid: 17, key: { k: 0, v: 0 }, eventId: model.getMapEvent(1, 17)!.id });
  model.getModel().updateByServer({ lv: 2 });
  await advance(1500);
  expect([role.parts.bag[PASS], map.player.isPlaying]).toEqual(['12', false]);
});

test('a floor that is done leads to the next one, and its reward is claimed there, once', async () => {
  const { model, role, until, told } = await join();
  await loadView('MatrixSelectView');
  role.parts.matrix.time = 10;
  model.getModel().updateByServer({ time: 10 });
  const map = await openMap();
  await map.nextFunc();
  await advance(300);
  viewOf('MatrixSelectView')!.itemGrp.chosen = 3;
  tap(viewOf('MatrixSelectView')!.btn);
  await advance(500);
  expect([model.curFloor, model.curRewardType, model.curTimeCount, viewOf('MatrixSelectView')]).toEqual([2, 3, 0, undefined]);
  const claimed = vi.spyOn(ItemUtils, 'showAward');
  await until(map.rewardFunc() as Promise<void>);
  expect([claimed.mock.lastCall![0]!.length, model.getRewardHasGet(1), model.curRewardBaseVo!.id]).toEqual([2, true, 2]);
  map.nextFunc();
  expect(told).toHaveBeenLastCalledWith(i18n(3515));
});

test('tasks and packs are claimed once; after the end nothing is', async () => {
  const { model, until, world, told } = await join();
  expect([model.isShowTaskRed, model.isShowGiftRed, model.getTaskShowList(true)[0].id, model.isRed]).toEqual([true, true, 1, 1]);
  await until(model.getTaskReward(1));
  await until(model.bugItemGift(1));
  expect([model.isRed, model.getTaskShowList(true).at(-1)!.id, model.getGiftShowList(true).at(-1)!.id]).toEqual([0, 1, 1]);
  expect(model.shopShowList.length).toBe(8);
  await openView('MatrixRankView');
  await advance(500);
  const [first] = model.getRankShowList(23);
  expect([viewOf('MatrixRankView')!.valueTxt.text, model.getRankShowList(21).length, first.reward!.length]).toEqual([i18n(7826, 0), 50, 2]);
  viewOf('MatrixRankView')!.tabGrp.onButtonClick(1);
  await advance(500);
  expect(model.getRankShowList(23)[0].inRank).toBe(true);
  await openView('MatrixRewardView');
  runCommand(world, '/activity', JSON.stringify({ id: 10039, state: 'closed' }));
  await advance(1500);
  model.getLevelReward(1);
  expect([model.isClose, told.mock.lastCall]).toEqual([true, [i18n(3528)]]);
  expect((await openMap()).page.labTime.text).toBe(i18n(3528));
});
