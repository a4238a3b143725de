import { runInAction } from 'mobx';
import { expect, test, vi } from 'vitest';
import { drill } from '../../standin/drill.ts';
import { pass } from '../../standin/game/clock.ts';
import { runCommand } from '../../standin/game/commands.ts';
import { dayOf, furnish } from '../../standin/game/game.ts';
import { makeVeteran } from '../../standin/game/veteran.ts';
import { World } from '../../standin/game/World.ts';
import { login } from '../../standin/login.ts';
import { table } from '../../standin/tables.ts';
import type { AwardEntry } from '../core/items/Item.ts';
import { RewardState } from '../core/kinds/RewardState.ts';
import { TaskKind } from '../core/kinds/TaskKind.ts';
import { layerViews } from '../core/layerViews.ts';
import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../core/views.ts';
import { after } from '../engine/loop.ts';
import { advance, rowsIn, tap, until } from '../engine/testing.ts';
import { App } from '../framework/App.ts';
import { ListBind } from '../ui/lists/ListBind.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import type { DailyTaskView, GlroyTaskView, NewbieTaskView } from './taskPages.ts';

/** The idle battle. */
const FRONT = 103;
const { NOTATTAIN, NOTGET, HASGET } = RewardState;

test('what a task asks for is done in the window that it leads to, or where the army fights', async () => {
  await login({ levels: { passed: 52 } });
  const places = new Set((['mission_novice', 'mission_daily', 'mission_glroy'] as const).flatMap((name) => Object.values(table(name)).map(({ linked }) => linked)));
  places.delete(FRONT);
  const empty: number[] = [];
  for (const place of places) {
    route(place);
    await advance(1000);
    if (!layerViews.isHaveUiOpen()) empty.push(place);
    layerViews.clearOtherLayers();
  }
  expect(empty).toEqual([]);
});

test('daily tasks count what the player does, are claimed in the window, and their points open chests', async () => {
  const { world, role, until } = await login({ levels: { passed: 5 }, bag: { 1: '1000', 2: '100000' } });
  role.parts.tasks.points = 75;
  expect(services.task.getCurTaskState(10005)).toBe(NOTATTAIN);
  for (let i = 0; i < 2; i++) await until(services.shop.purchase(2003, 3, 1));
  await advance(100);
  expect(services.task.getCurTaskState(10005)).toBe(NOTGET);

  services.task.jumpToView(TaskKind.DAILY);
  await until(openView('TaskMianView'));
  await advance(300);
  const [page] = viewOf('TaskMianView')!.contentGrp.children as [DailyTaskView];
  const [first] = rowsIn(page.dailygrp);
  expect([first.data.id, first.getBtn.visible, first.goToBtn.visible]).toEqual([10005, true, false]);
  // a chest that is looked at meanwhile opens as soon as its points are there
  services.task.getDailyGiftReq(4);
  await advance(500);
  const chest = viewOf('CommonReceAwardView')!;
  const wasOff = chest.btnRece.isOff;
  await until(services.task.getDailytaskReq(10005, TaskKind.DAILY)!);
  await advance(100);
  expect([user.task.p, wasOff, chest.btnRece.isOff]).toEqual([100, true, false]);
  // nor does a claim from the bar of tasks move any row
  expect(rowsIn(page.dailygrp)[0].data).toMatchObject({ id: 10005, r: 1 });
  closeView('CommonReceAwardView');
  expect([services.task.getCurTaskState(10005), services.task.getDailyGiftState(4)]).toEqual([HASGET, NOTGET]);

  const gifts = [2, 4, 4];
  await drill(world, 3776, () => user.task.getDailyGiftReq(gifts.shift()!));
  // and whoever passes level 10 meanwhile can't open the same ones again
  expect([role.parts.tasks.gifts, user.task.dailyGiftId]).toEqual([[2, 6, 4, 8], [2, 6, 4, 8]]);
  // each of ten levels counts
  await until(user.hero.upGrade(user.hero.fightIds[0], 10));
  await advance(100);
  expect(services.task.getCurTaskState(10004)).toBe(NOTGET);
  pass(world, { days: 1 });
  await advance(100);
  expect([user.task.p, user.task.dailyGiftId, services.task.getCurTaskState(10005)]).toEqual([0, [], NOTATTAIN]);
});

test('who comes back to their tasks finds the list as they have left it', async () => {
  const { until } = await login({ levels: { passed: 60 } });
  await loadView('EquipMainView');
  services.task.jumpToView(TaskKind.DAILY);
  await until(openView('TaskMianView'));
  await advance(500);
  const group = () => (viewOf('TaskMianView')!.contentGrp.children as [DailyTaskView])[0].dailygrp;
  const list = () => group().getComponent(ListBind)!.itemList;
  list().setScrollV(150);
  await advance(300);
  tap(rowsIn(group()).find(({ goToBtn, data }) => goToBtn.visible && data.id === 10010)!.goToBtn);
  await advance(1500);
  App.ViewMgr.leave(viewOf('EquipMainView')!);
  await advance(1500);
  expect(list().getScrollV()).toBe(150);
});

test.each([[200, 50], [500, 600], [700, 60]])('taps %i ms apart down a list of claims take what they are for, with replies after %i ms', async (apart, late) => {
  const { until } = await login({ levels: { passed: 60 } });
  const { glroyTask } = user.task;
  const show = (id: number, r: number) => runInAction(() => glroyTask.set(id, { id, p: 1, f: 1, r }));
  for (const id of [...glroyTask.keys()].slice(0, 5)) show(id, 0);
  const claim = vi.spyOn(user.task, 'getGlroytaskReq').mockImplementation(async (id) => {
    await new Promise<void>((done) => after(late, done));
    show(id, 1);
  });
  services.task.jumpToView(TaskKind.GLROY);
  await until(openView('TaskMianView'));
  await advance(500);
  const [page] = viewOf('TaskMianView')!.contentGrp.children as [GlroyTaskView];
  const rows = rowsIn(page.glroygrp).slice(0, 4);
  const gifts = rows.map(({ getBtn, data }) => ({ id: data.id, place: getBtn.toStage(getBtn.width / 2, getBtn.height / 2) }));
  for (const { place } of gifts) {
    tap(place);
    await advance(apart);
  }
  await advance(2000);
  expect(claim.mock.calls.flat()).toEqual(gifts.map(({ id }) => id));
});

test('who taps on where nothing more can be claimed is refused nothing, also on a fast screen', async () => {
  const { world } = await login({ levels: { passed: 12 } });
  const claim = vi.spyOn(user.task, 'getGlroytaskReq');
  services.task.jumpToView(TaskKind.GLROY);
  await until(openView('TaskMianView'));
  await advance(500);
  const [page] = viewOf('TaskMianView')!.contentGrp.children as [GlroyTaskView];
  world.faults.late = 600;
  const at = rowsIn(page.glroygrp)[0].getBtn.toStage(30, 30);
  tap(at);
  await advance(350);
  tap(at);
  await advance(3000, 4);
  expect(claim).toHaveBeenCalledOnce();
});

test('what one does each day counts each day', async () => {
  const { world, until } = await login({ levels: { passed: 10 }, bag: { 1: '1000' } });
  const progress = () => [user.task.dailyTask.get(10014)!.p, user.medal.dm.find(({ id }) => id === 1003)!.p];
  for (const day of [1, 2]) {
    runCommand(world, '/buy', JSON.stringify({ pid: 6 }));
    await until(services.shop.purchase(2003, 3, 1));
    await advance(100);
    expect([day, progress()]).toEqual([day, [1, 1]]);
    pass(world, { days: 1 });
    await advance(100);
    expect(progress()).toEqual([0, 0]);
  }
});

test('what was earned and not taken before midnight comes by mail, once', async () => {
  const { role, world, until } = await login({ levels: { passed: 100 } });
  // a finished task, whose points open the last chest
  for (let i = 0; i < 2; i++) await until(user.levels.execute(3524));
  Object.assign(role.parts.tasks, { points: 80, gifts: [6] });
  const day = dayOf(world.now());
  furnish(role, {
    online: { day, seconds: 310, claimed: [1] }, fortFights: { day, made: 5, boxes: [2] }, support: { day, told: 300 },
  });
  for (let night = 0; night < 2; night++) pass(world, { days: 1 });
  const list = role.parts.mail.list as { t?: string; att: AwardEntry[] }[];
  const gifts = list.flatMap(({ t, att }) => (t ? [`${t} ${att.map(({ k, v }) => `${k}:${v}`).join()}`] : []));
  expect(gifts.toSorted()).toEqual([
    '军团支援奖励 1002:1,18:10', '在线礼包奖励 1001:20', '每日任务奖励 1041:1,1:130,1012:5,1013:2,1022:2', '要塞挑战奖励 1:40,1021:1',
  ]);
});

test('tasks of new players follow each other, and glory has its own gifts', async () => {
  const { role, until, world } = await login({ levels: { passed: 4 }, tasks: { glory: 80, glories: [1] } });
  expect(services.task.curNewbieTask?.id).toBe(1001);
  await until(user.task.getNewbieTask(1001));
  expect([user.task.newbieTask.has(1001), services.task.getCurNewbieState(1002)]).toEqual([false, NOTGET]);
  // a tap that comes before the row shows the next one asks for nothing
  expect(services.task.getDailytaskReq(1001, TaskKind.NEWBIE)).toBeUndefined();
  user.task.updateNewbieTaskPush({ 1002: { p: 1 }, 1012: null });
  expect([user.task.newbieTask.get(1002), user.task.newbieTask.has(1012)]).toEqual([{ id: 1002, p: 1, f: 1, r: 0 }, false]);
  expect([services.task.glroyIdByPoint, services.task.glroyGiftRed]).toEqual([2, true]);
  await until(loadView('CommonReceAwardView'));
  services.task.jumpToView(TaskKind.GLROY);
  await until(openView('TaskMianView'));
  await advance(500);
  const [page] = viewOf('TaskMianView')!.contentGrp.children as [GlroyTaskView];
  world.faults.late = 1500;
  // who taps on for want of the reply doesn't look at the next gift
  for (let taps = 0; taps < 2; taps++) {
    tap(page.giftBtn);
    await advance(1000);
  }
  await advance(2000);
  expect([services.task.glroyIdByPoint, services.task.glroyGiftRed, viewOf('CommonReceAwardView')]).toEqual([3, false, undefined]);
  world.faults.late = 0;
  role.parts.tasks.glories = [1];
  await until(user.task.loadData());
  expect([...user.task.glroyGiftId]).toEqual([1]);
});

test('who taps on at the bar of tasks just as the next one comes doesn\'t claim that before it is done', async () => {
  await login({ levels: { passed: 4 } });
  await until(openView('NewbieTaskbarView'));
  await advance(1000);
  const claim = vi.spyOn(services.task, 'getDailytaskReq').mockReturnValue(undefined);
  const { grpReceClick } = viewOf('NewbieTaskbarView')!;
  const [now, next] = services.task.newbieTaskItemDatas;
  user.task.updateNewbieTaskPush({ [now.id]: { f: 1 }, [next.id]: { f: 0 } });
  await advance(1000);
  tap(grpReceClick);
  await advance(600);
  user.task.updateNewbieTaskPush({ [now.id]: null });
  tap(grpReceClick);
  expect(claim.mock.calls).toEqual([[now.id, TaskKind.NEWBIE]]);
});

/** A list of gifts for new players, and a finger that goes down it, twice if need be. */
async function giftsInRow() {
  const world = new World();
  makeVeteran(world.role('qv_veteran', 16));
  const { until } = await login({}, { world, player: 'veteran' });
  await until(loadView('GetArticleView'));
  services.task.jumpToView(TaskKind.NEWBIE);
  await until(openView('TaskMianView'));
  await advance(1000);
  const [page] = viewOf('TaskMianView')!.contentGrp.children as [NewbieTaskView];
  const places = rowsIn(page.grpTask).filter(({ getBtn }) => getBtn.visible).map(({ getBtn }) => getBtn.toStage(getBtn.width / 2, getBtn.height / 2));
  expect(places.length).toBeGreaterThan(3);
  const taps = async (count: number) => {
    for (let tapped = 0; tapped < count; tapped++) {
      tap(places[tapped % places.length]);
      await advance(250);
    }
  };
  return { world, taps, claimed: vi.spyOn(user.task, 'getNewbieTask') };
}

test('a finger that goes down a list claims one gift after the other, and no window hides what is fought', async () => {
  const { taps, claimed } = await giftsInRow();
  await taps(8);
  await advance(700);
  expect([new Set(claimed.mock.calls.flat()).size, viewOf('GetArticleView')]).toEqual([8, undefined]);
});

// each waits up to two seconds for the reply before it
test.each([300, 700, 1000])('each of four taps on gifts claims one, with replies after %i ms', async (late) => {
  const { world, taps, claimed } = await giftsInRow();
  world.faults.late = late;
  await taps(4);
  await advance(4000);
  expect(claimed).toHaveBeenCalledTimes(4);
});

test('a task that asks for a level leads to the hero who is nearest to it', async () => {
  const { until } = await login({ levels: { passed: 5 }, bag: { 2: '100000' } });
  const raised = user.hero.fightIds[2];
  await until(user.hero.upGrade(raised, 1));
  await until(loadView('HeroMainView'));
  services.task.jumpToView(TaskKind.NEWBIE);
  await until(openView('TaskMianView'));
  await advance(1000);
  const [page] = viewOf('TaskMianView')!.contentGrp.children as [NewbieTaskView];
  tap(rowsIn(page.grpTask).find(({ data }) => data.id === 1012)!.goToBtn);
  await advance(500);
  expect(services.hero.curHeroId).toBe(raised);
});

test('pages stay locked until their level, and the window opens on what there is', async () => {
  const { until } = await login();
  expect([TaskKind.NEWBIE, TaskKind.DAILY].map((kind) => services.task.isPageUnlock(kind))).toEqual([true, false]);
  user.task.newbieTask.clear();
  services.task.jumpToView();
  expect(services.task.curIndex).toBe(TaskKind.DAILY);
  await until(openView('TaskMianView'));
  await advance(100);
  expect(viewOf('TaskMianView')!.tabView.dataList.map(({ id }) => id)).toEqual([TaskKind.DAILY, TaskKind.GLROY]);
});

test('a page that is still locked says so and leaves the first one, whose rows follow their tasks', async () => {
  const { until } = await login();
  const tell = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  services.task.jumpToView(TaskKind.GLROY);
  await until(openView('TaskMianView'));
  await advance(100);
  const { tabView, contentGrp } = viewOf('TaskMianView')!;
  expect([tabView.currentId, tell.mock.calls]).toEqual([TaskKind.NEWBIE, [[services.task.lockOf(TaskKind.GLROY)]]]);
  const [page] = contentGrp.children as [NewbieTaskView];
  const shown = () => JSON.stringify(rowsIn(page.grpTask)[0].taskDeslab.textFlow);
  const before = shown();
  user.task.updateNewbieTaskPush({ [rowsIn(page.grpTask)[0].data.id]: { p: 77 } });
  await advance(100);
  expect([before, shown()]).toEqual([expect.not.stringContaining('77'), expect.stringContaining('77')]);
});

test('what opens after an absence was not missed', async () => {
  const { role, until } = await login({ levels: { passed: 2 }, missed: { days: 2 } });
  const told = () => ({ systems: user.findBack.r, rows: user.findBack.cha });
  const before = told();
  expect(before.systems).toEqual([1, 61, 14]);
  role.parts.levels.passed = 12;
  await until(user.findBack.loadData());
  expect(told()).toEqual(before);
});

test('what was missed is found back for free, for a price, or all at once', async () => {
  const { role, until } = await login({ levels: { passed: 12 }, bag: { 1: '500' }, missed: { days: 2 } });
  const { findBack } = services;
  expect(findBack.itemShowList).toEqual([1, 61, 62, 14].filter((id) => user.findBack.r.includes(id)));
  expect([findBack.getCost(1), findBack.getCost(62)]).toEqual([{ k: 1, v: '60' }, undefined]);
  expect(findBack.getReward(1)).toEqual([{ k: 1002, v: '10' }, { k: 1003, v: '4' }, { k: 1081, v: '10' }]);
  await until(findBack.getBack(1, 2)!);
  expect([role.parts.bag[1], findBack.canFindByType(1, 2), findBack.canFind(1)]).toEqual(['440', false, true]);
  expect([findBack.getCost(1, true)?.v, findBack.getReward(1)]).toEqual([0, [{ k: 1002, v: '10' }, { k: 1081, v: '4' }]]);
  await until(findBack.getAllBack()!);
  expect([findBack.canFindAll, findBack.isShowRed]).toEqual([false, false]);
});
