import { expect, test, vi } from 'vitest';
import { pass } from '../../../standin/game/clock.ts';
import { login } from '../../../standin/login.ts';
import { drill } from '../../../standin/drill.ts';
import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, resizeWindow, rowsIn, tap } from '../../engine/testing.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';

const STRONG = { list: [21007, 24003, 22005].map((id) => ({ id, lv: 120, star: 10, awk: 0, adv: 0, an: 0 })), formation: { 1: 21007, 3: 24003, 4: 22005 } };
const WEAK = { list: [{ id: 21001, lv: 1, star: 0, awk: 0, adv: 0, an: 0 }], formation: { 1: 21001 } };
const [NORMAL, HARD] = [1, 2];
const RULER = 106;
const passedUpTo = (stage: number, stars = 3) => Object.fromEntries(Array.from({ length: stage - 100 }, (_, i) => [101 + i, stars]));
const boxes = (chapter: number) => user.expedition.chapListDatas[NORMAL][chapter - 1].boxData.map(({ state }) => state);

test('the way into a land is open whenever the player comes back', async () => {
  const { until } = await login({ levels: { passed: 24 } });
  await loadView('ExpeditionCustomsView');
  for (let visit = 0; visit < 2; visit++) {
    await until(openView('ExpeditionMainView'));
    await advance(500);
    tap(rowsIn(viewOf('ExpeditionMainView')!.grpChapter)[0].btnGo);
    await advance(500);
    expect(viewOf('ExpeditionCustomsView')).toBeDefined();
    closeView('ExpeditionCustomsView');
    closeView('ExpeditionMainView');
    await advance(500);
  }
});

test.each([1280, 1560])('whole lands fill a screen of %i', async (height) => {
  resizeWindow(720, height);
  const stars = Object.fromEntries([100, 200, 300, 400].flatMap((land) => [1, 2, 3, 4, 5, 6].map((stage) => [land + stage, 3])));
  const { until } = await login({ levels: { passed: 200 }, expedition: { stars } });
  await until(openView('ExpeditionMainView'));
  await advance(500);
  const { grpChapter } = viewOf('ExpeditionMainView')!;
  const feet = rowsIn(grpChapter).map((row) => Math.round(row.toStage(0, row.height).y));
  expect(feet).toContain(Math.round(grpChapter.toStage(0, grpChapter.height).y));
});

test('a victory brings stars, opens boxes and the next land, and a merchant who shows himself once', async () => {
  const { role, until } = await login({ levels: { passed: 100 }, heroes: STRONG, expedition: { stars: passedUpTo(105) }, bag: { 1: '5000' } });
  const { expedition } = user;
  const view = services.expedition;
  expect([boxes(1), view.chapterDatas.map(({ isOpen2 }) => isOpen2)])
    .toEqual([[RewardState.NOTGET, RewardState.NOTGET, RewardState.NOTATTAIN], [true, false]]);
  await until(expedition.reqChallCustom(RULER));
  // all of it is there while the report still plays
  expect([boxes(1)[2], view.chapterDatas.map(({ isOpen2 }) => isOpen2), view.getSumStarInMode(NORMAL), view.judeChapterIsPassById(1)])
    .toEqual([RewardState.NOTGET, [true, true, false], 18, true]);
  expect([expedition.lt[NORMAL], expedition.getRemaCNumByModeId(NORMAL)]).toEqual([1, 9]);
  services.reportPlayer.playComplete();

  await loadView('ExpediDiscShopView');
  await until(openView('ExpeditionCustomsView', 1));
  await advance(300);
  const shop = viewOf('ExpediDiscShopView')!;
  expect([Boolean(shop), view.popShopIdDatas, view.discClickRed(1)]).toEqual([true, {}, false]);
  await until(expedition.reqBuyShop(1, 13));
  expect([expedition.getSinShopDatas(1)[2].remaBuyN, expedition.lsb[1][13], role.parts.bag[1021]]).toEqual([0, 1, '2']);
  await expect(until(expedition.reqBuyShop(1, 13))).rejects.toMatchObject({ state: 1101 });
  expedition.updateShopT(3 * 3_600_000);
  await advance(300);
  expect([expedition.ls, viewOf('ExpediDiscShopView')?.stage ?? undefined]).toEqual([{}, undefined]);

  await until(expedition.reqReceStarAward(1, 18));
  expect(boxes(1)).toEqual([RewardState.NOTGET, RewardState.NOTGET, RewardState.HASGET]);
  await expect(until(expedition.reqReceStarAward(1, 18))).rejects.toMatchObject({ state: 1203 });
});

test('a defeat costs and changes nothing; a worse victory keeps the better stars', async () => {
  const { role, until } = await login({ levels: { passed: 100 }, heroes: WEAK, expedition: { stars: { ...passedUpTo(102), 101: 3 } } });
  const { expedition } = user;
  await until(expedition.reqChallCustom(103));
  expect([expedition.bs[103], expedition.lt, role.parts.expedition.used]).toEqual([undefined, {}, {}]);
  expedition.bs[101] = 3;
  vi.spyOn(services.expedition, 'jumpToExpdi').mockResolvedValue();
  await until(expedition.reqRaidCustom(101));
  expect([expedition.bs[101], expedition.lt]).toEqual([3, { [NORMAL]: 1 }]);
  // stages that wait for others, in this land and in the easy ones
  for (const stage of [105, 1101]) await expect(until(expedition.reqChallCustom(stage).then(() => expedition.reqChallCustom(stage + 1)))).rejects.toMatchObject({ state: 1001 });
});

test('more challenges cost the list, then its last price again; a new day gives them back', async () => {
  const { world, role, until } = await login({ levels: { passed: 100 }, bag: { 1: '1000' }, expedition: { used: { 1: 10 }, day: 0 } });
  const { expedition } = user;
  const view = services.expedition;
  await loadView('CommonBuyChallNumView');
  view.changeTabIdx(HARD);
  view.onBtnAdd();
  await advance(300);
  const dialog = viewOf('CommonBuyChallNumView')!;
  dialog.maxMin.changeNum(3);
  expect(dialog.labCost.txt2.text).toBe('160');
  world.faults.late = 1000;
  tap(dialog.btnBuy);
  await advance(300);
  // whoever closes it and comes back before the reply doesn't read the old price after it
  dialog.closeWidget();
  view.onBtnAdd();
  await advance(300);
  const isBack = viewOf('CommonBuyChallNumView') !== undefined;
  await advance(1000);
  expect([isBack, viewOf('CommonBuyChallNumView')]).toEqual([true, undefined]);
  world.faults.late = 0;
  expect([expedition.bt, role.parts.bag[1], expedition.getRemaCNumByModeId(HARD), expedition.getRemaBuyCNumByModeId(HARD)])
    .toEqual([{ [HARD]: 3 }, '840', 9, 0]);
  await expect(until(expedition.reqBuyChaNum(HARD, 1))).rejects.toMatchObject({ state: 1101 });
  pass(world, { days: 1 });
  await advance(100);
  expect([expedition.bt, expedition.lt]).toEqual([{}, {}]);
});

test('a stage tells what it waits for; without the shops nothing of them shows', async () => {
  const { until } = await login({ levels: { passed: 100 }, expedition: { stars: passedUpTo(RULER), shops: { 1: 9e15 } } });
  const toast = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  const { expedition } = user;
  expedition.bs[1101] = 1;
  expedition.bs[102] = 0;
  await until(openView('ExpeditionCustomsView', 11));
  await advance(300);
  const map = viewOf('ExpeditionCustomsView')!;
  const stages = map.grpCus.children as unknown as { grpContain: Parameters<typeof tap>[0] }[];
  tap(stages[1].grpContain);
  tap(stages[2].grpContain);
  expect(toast.mock.calls.map(([text]) => text)).toEqual(['需要先通过 普通远征·赤沙戈壁·枯井营地', '请先通过前一个关卡']);
  expect([services.expedition.discClickRed(1), map.btnZtShop.visible]).toEqual([true, true]);
  platform.disableFunc(FunctionID.EXPD_SHOP);
  await until(openView('ExpeditionCustomsView', 1));
  await advance(300);
  expect([services.expedition.discClickRed(1), map.grpDiscShop.visible]).toEqual([false, false]);
});

test('a merchant who still waits at the next login is found on the map, and sells what is left', async () => {
  const { role, until } = await login({ levels: { passed: 100 }, expedition: { stars: passedUpTo(RULER), shops: { 1: 9e15 }, goods: { 1: { 11: 3 } } }, bag: { 1: '200' } });
  await loadView('ExpediDiscShopView');
  await until(openView('ExpeditionCustomsView', 1));
  await advance(300);
  const map = viewOf('ExpeditionCustomsView')!;
  expect([map.grpDiscShop.visible, map.imgRed.visible]).toEqual([true, true]);
  tap(map.btnDiscShop);
  await advance(500);
  const [soldOut, alloy] = rowsIn(viewOf('ExpediDiscShopView')!.grpShop);
  tap(soldOut.btnBuy);
  tap(alloy.btnBuy);
  await advance(500);
  expect([role.parts.expedition!.goods, role.parts.bag[1], map.imgRed.visible]).toEqual([{ 1: { 11: 3, 12: 1 } }, '135', false]);
});

test('a challenge stands bad lines', async () => {
  const { world } = await login({ levels: { passed: 100 }, heroes: STRONG });
  await drill(world, 3973, () => user.expedition.reqChallCustom(101));
});
