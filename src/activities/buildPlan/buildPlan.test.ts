import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { grant } from '../../../standin/game/bag.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { BuildPlanRewardItem } from './BuildPlanRewardItem.ts';
import type { BuildPlanTaskItem } from './BuildPlanTaskItem.ts';
import type { BuildPlanView } from './BuildPlanView.ts';
import { BuildPlanViewModel } from './BuildPlanViewModel.ts';

const POINTS = 34;
const GIFT_COIN = 21;

async function join(past: object = {}) {
  const game = await login({ levels: { passed: 20 }, ...past });
  runCommand(game.world, '/activity', '{"id":10027,"state":"open","seconds":600000}');
  await Promise.all([loadView('BuildPlanMainView'), loadView('BuildPlanChooseView')]);
  await advance(1100);
  const shown = vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  return { ...game, model: BuildPlanViewModel.getInst(), wins: () => shown.mock.calls.filter(([awards]) => awards?.length).length };
}

async function openMissions() {
  await openView('BuildPlanMainView');
  await advance(300);
  return viewOf('BuildPlanMainView')!.grpSubView.children.at(-1) as BuildPlanView;
}

test('each chain shows its first mission that is not done with, at last its last one', async () => {
  const { model } = await join();
  const state = (id: number, f: 0 | 1, r: 0 | 1) => ({ id, p: '7', f, r });
  const show = (miss: object[]) => {
    model.getModel().update({ miss });
    return model.curMissions.map(({ desc, finish, hasGet }) => [desc, finish, hasGet]);
  };
  // chains in the order of their lowest missions, whatever the order of the list; one that no table has is left out
  expect(show([state(12, 1, 1), state(2, 1, 0), state(99, 1, 0), state(1, 0, 0), state(11, 1, 0)]))
    .toEqual([['赢得 30 波战斗', false, false], ['英雄共升 5 级', true, false]]);
  expect(show([state(13, 0, 0), state(11, 1, 1), state(12, 1, 1), state(1, 1, 1), state(2, 1, 1)]))
    .toEqual([['赢得 100 波战斗', true, true], ['英雄共升 30 级', false, false]]);
  model.getModel().update({ uml: [{ id: 13, f: 1, p: '30' }, { id: 98, f: 1 }] });
  expect(model.curMissions[1]).toMatchObject({ nowValue: 30, finish: true, hasGet: false });
});

test('missions bring points, and the ladder gives for them once', async () => {
  const { model, role, until, wins, world } = await join({
    counts: { ever: { in: 0, of: { waveWon: 130 } } }, tasks10027: { taken: [], before: {} },
  });
  const page = await openMissions();
  const mission = () => rowsIn<BuildPlanTaskItem>(page.missionGrp)[0];
  expect([mission().descTxt.text, model.isRed, model.isShowRewardRed]).toEqual(['赢得 30 波战斗', 1, false]);
  await expect(until(model.getTaskReward(2))).rejects.toMatchObject({ state: 1001 });
  for (const next of ['赢得 100 波战斗', '赢得 200 波战斗']) {
    tap(mission().btn);
    // the row has left, and the next one stands in its place
    await advance(900);
    expect(mission().descTxt.text).toBe(next);
  }
  expect([model.curScore, wins(), model.isRed]).toEqual([90, 2, 0]);

  grant(role, [{ k: POINTS, v: 110 }]);
  await advance(300);
  const rungs = () => rowsIn<BuildPlanRewardItem>(page.rewardGrp);
  expect(rungs().map(({ proImg }) => proImg.visible && proImg.height)).toEqual([false, 0, 0, 0, 13]);
  expect(model.isRed).toBe(1);
  for (let i = 0; i < 2; i++) {
    tap(rungs().at(-1)!);
    await advance(400);
  }
  // the second tap tells what it was
  expect([rungs().at(-1)!.hashGetImg.visible, wins(), model.isRed, viewOf('BagItemDetailView') !== undefined]).toEqual([true, 3, 0, true]);

  const [{ linkCallBack }] = model.curMissions;
  linkCallBack();
  expect(viewOf('BuildPlanMainView')).toBeUndefined();
  grant(role, [{ k: POINTS, v: 1300 }]);
  await advance(100);
  const left = model.curRewards.filter((reward) => model.canGetReward(reward));
  await drill(world, 2156, () => model.getPointReward(left.pop()!.id));
});

test('a pack is had once its boxes are filled, however it is paid', async () => {
  const { model, role, until, wins } = await join({ bag: { 1: '500', [GIFT_COIN]: '6' } });
  const told = vi.spyOn(ToastUtils, 'show').mockImplementation(() => {});
  await openMissions();
  viewOf('BuildPlanMainView')!.selectView(1);
  await advance(300);
  const rows = () => rowsIn(viewOf('BuildPlanMainView')!.grpSubView).filter(({ chooseGrp }) => chooseGrp);
  const choose = async (...choice: [pack: number, box: number, position: number]) => {
    await until(model.chooseItem(...choice));
    await advance(100);
  };
  const [free, forDiamonds, forMoney] = [0, 1, 2];
  tap(rows()[free].btn);
  expect([told.mock.lastCall, model.isRed]).toEqual([[3103], 0]);
  await expect(until(model.buyItemGift(1))).rejects.toMatchObject({ state: 1001 });

  await choose(1, 1, 2);
  expect([model.getShowItemIndex(1, 1), model.curPackVos[free].showDataVos[0].showItem]).toEqual([2, { k: 1012, v: 5 }]);
  tap(rows()[free].btn);
  await advance(300);
  expect([role.parts.bag[1012], model.getHsGotCount(1), wins(), model.curScore]).toEqual(['5', 1, 1, 20]);

  for (const box of [1, 2]) await choose(2, box, 1);
  tap(rows()[forDiamonds].btn);
  await advance(300);
  expect([role.parts.bag[1], role.parts.bag[1013], wins()]).toEqual(['300', '3', 2]);

  await choose(3, 1, 3);
  tap(rows()[forMoney].btn);
  await advance(300);
  expect([role.parts.bag[GIFT_COIN], role.parts.bag[1081], model.getHsGotCount(3), wins()]).toEqual(['0', '5', 1, 3]);
  closeView('BuildPlanMainView');
});
