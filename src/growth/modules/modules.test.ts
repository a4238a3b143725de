import { expect, test } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { pass } from '../../../standin/game/clock.ts';
import { GameData } from '../../core/GameData.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap, tick } from '../../engine/testing.ts';
import { Channel } from '../../social/chat/ChatMessage.ts';
import { ChatRouter } from '../../social/chat/ChatRouter.ts';
import { newestLines } from '../../ui/items/awardLines.ts';
import type { HeroModuleView } from './HeroModuleView.ts';
import type { ModuleBreakView } from './ModuleBreakView.ts';

const module = (uid: number, tid: number, more: object = {}) => ({ uid, tid, lv: 1, l: 0, aId: [], ...more });
const owning = (list: object[], more: object = {}) => ({
  levels: { passed: 100 },
  modules: { list: Object.fromEntries(list.map((one) => [(one as { uid: number }).uid, one])), last: list.length, ...more },
});
const attackOf = (hero: number) => user.hero.heroPowerDatas[hero];

test('six modules of a camp strengthen its heroes, and other plans keep theirs', async () => {
  const list = [1, 2, 3, 4, 5, 6].map((position) => module(position, 1000 + position * 100 + 3));
  const { until } = await login(owning([...list, module(7, 2103)], { plans: { 1: {}, 2: { 1: 7 } } }));
  const { heroModule: model } = services;
  const before = attackOf(21001);
  expect(model.canEquipModuleRed).toBe(true);
  for (const { uid } of list) await until(user.heroModule.reqUseModuleOrReplace(uid, uid));
  await advance(300);
  expect(attackOf(21001)).toBeGreaterThan(before);
  expect(user.heroModule.planModules[2]).toEqual({ 1: 7 });
  expect([model.suitActiveEffData.length, model.judeIsActivitSixModule(), model.canEquipModuleRed]).toEqual([3, true, false]);
  await until(model.reqUsePlan(2));
  expect(model.curSelPlanModules.map(({ moduleVo }) => moduleVo?.uid)).toEqual([7, undefined, undefined, undefined, undefined, undefined]);
});

test('the first study of a day is free; others want a camp and their price', async () => {
  const { until, role, world } = await login({ ...owning([]), bag: { 1: '200', 2: '0' } });
  const model = services.heroModule;
  model.setIsSkinStduyEff();
  expect([model.hasFreeStudyRed, model.getCurCostByNum(1)]).toEqual([true, { k: 1, v: 200 }]);
  await until(model.reqStduy(1, false));
  expect([user.heroModule.hasAllModules.length, model.hasFreeStudyRed, role.parts.bag[1]]).toEqual([1, false, '200']);
  await until(model.reqStduy(1, false));
  expect(user.heroModule.hasAllModules).toHaveLength(1);
  await until(user.heroModule.reqStduyCamp(3));
  await until(model.reqStduy(1, false));
  // the bag tells of its price right behind the reply
  await tick();
  expect([user.heroModule.hasAllModules.length, role.parts.bag[1], role.parts.bag[2]]).toEqual([2, '0', '20000']);
  await until(model.reqStduy(1, false));
  expect(user.heroModule.hasAllModules).toHaveLength(2);
  pass(world, { days: 1 });
  await until(user.heroModule.loadData());
  expect(model.hasFreeStudyRed).toBe(true);
});

test('who leaves the laboratory during a study, or before its reply, sees what it has brought', async () => {
  const { until, world } = await login({ ...owning([]), bag: { 1: '200' } });
  await until(user.heroModule.reqStduyCamp(3));
  await loadView('ModuleStudyAwardView');
  const isShown: boolean[] = [];
  const lines = newestLines();
  for (const late of [0, 1000]) {
    await until(openView('HeroModuleMainView', 0));
    await advance(500);
    world.faults.late = late;
    void services.heroModule.reqStduy(1, false);
    await advance(200);
    closeView('HeroModuleMainView');
    await advance(late + 300);
    world.faults.late = 0;
    isShown.push(viewOf('ModuleStudyAwardView') !== undefined || newestLines() !== lines);
    closeView('ModuleStudyAwardView');
  }
  expect([user.heroModule.hasAllModules.length, isShown]).toEqual([2, [true, true]]);
});

test('a study that was left for the login screen is told neither there nor after it', async () => {
  const { until } = await login({ ...owning([]), bag: { 1: '200' } });
  await until(user.heroModule.reqStduyCamp(3));
  await loadView('ModuleStudyAwardView');
  await until(openView('HeroModuleMainView', 0));
  await advance(500);
  void services.heroModule.reqStduy(1, false);
  await advance(200);
  const lines = newestLines();
  GameData.readyNotify = false;
  closeView('HeroModuleMainView');
  await advance(300);
  GameData.readyNotify = true;
  await until(openView('HeroModuleMainView', 0));
  await advance(500);
  expect([viewOf('ModuleStudyAwardView'), newestLines()]).toEqual([undefined, lines]);
});

test('what a module has cost comes back; what is locked or fitted stays', async () => {
  const list = [module(1, 1103, { lv: 3 }), module(2, 1103, { l: 1 }), module(3, 1103), module(4, 2304, { aId: [211] })];
  const { until, role, world } = await login({ ...owning(list, { plans: { 1: { 1: 3 } } }), bag: { 2922: '5' } });
  const model = services.heroModule;
  expect(model.resolveModuleDatas.map(({ moduleVo }) => moduleVo.uid)).toEqual([4, 1]);
  model.toggleResolve(user.heroModule.getModulesVo(1)!);
  const parts = model.getReGetMaterialByLv(3)[0].v;
  expect(model.getResGainProps).toEqual([{ k: 2922, v: 15 + parts }, { k: 2923, v: 1 }]);
  const resolved = model.reqResolveModule()!;
  // players go on choosing meanwhile
  model.toggleResolve(user.heroModule.getModulesVo(4)!);
  await until(resolved);
  expect([Number(role.parts.bag[2922]), model.getResModuleStr()]).toEqual([5 + 15 + parts, '4']);
  await drill(world, 4964, () => model.reqUpModule(user.heroModule.getModulesVo(3)!));
});

test('who has marked all is asked before the best one goes, also when they have left others out', async () => {
  const { until } = await login(owning([module(1, 1105, { lv: 60 }), module(2, 1103), module(3, 1103)]));
  const model = services.heroModule;
  model.resAllSel();
  model.toggleResolve(user.heroModule.getModulesVo(2)!);
  await until(Promise.resolve(model.reqResolveModule()));
  expect(user.heroModule.getModulesVo(1)).toBeDefined();
});

test('a source with fewer attributes has none chosen, and then nothing is sent', async () => {
  const list = [module(1, 1105, { aId: [111, 112] }), module(2, 1104, { aId: [113] }), module(3, 2104, { aId: [211] }), module(4, 2105, { aId: [221, 222] })];
  const { until, role } = await login({ ...owning(list), bag: { 2924: '10' } });
  const model = services.heroModule;
  const choose = (source: number, target: number) => {
    model.setImpartPModuleVo(user.heroModule.getModulesVo(source));
    model.setImpartBModuleVo(user.heroModule.getModulesVo(target));
  };
  choose(1, 4);
  model.setPImpartAttAttrIdx(1);
  choose(2, 3);
  model.setBImpartAttAttrIdx(0);
  await until(model.reqImpart());
  expect(role.parts.bag[2924]).toBe('10');
  choose(1, 4);
  model.setBImpartAttAttrIdx(0);
  await until(model.reqImpart());
  expect([1, 4].map((uid) => user.heroModule.getModulesVo(uid)!.aId)).toEqual([[111, 221], [112, 222]]);
});

test('another module takes the place of a fitted one: the tapped one, which has the frame', async () => {
  const { until } = await login(owning([module(1, 1103), module(2, 2104), module(3, 3103), module(4, 1203)], { plans: { 1: { 1: 1 } } }));
  for (const name of ['ModuleChangePositionView', 'ModuleEquipResView'] as const) await loadView(name);
  await until(openView('ModuleChangePositionView', user.heroModule.getModulesVo(1)));
  await advance(300);
  const view = viewOf('ModuleChangePositionView')!;
  const framed = () => rowsIn(view.grpList).map((row) => [row.data.moduleVo.uid, row.imgSel.visible]);
  expect(framed()).toEqual([[2, false], [3, false]]);
  tap(rowsIn(view.grpList)[1]);
  await advance(300);
  expect(framed()).toEqual([[2, false], [3, true]]);
  tap(view.btnChoose);
  await advance(500);
  expect([user.heroModule.planModules[1][1], viewOf('ModuleChangePositionView'), viewOf('ModuleEquipResView')?.labNone.visible]).toEqual([3, undefined, true]);
});

test('a plan shows as soon as it is tapped: who goes on on a slow line upgrades its modules', async () => {
  const plans = { plans: { 1: { 1: 1 }, 2: { 1: 2 } } };
  const { until, world } = await login({ ...owning([module(1, 1103), module(2, 2104)], plans), bag: { 2: '9999999', 2922: '9999' } });
  await loadView('HeroModuleMainView');
  await until(openView('HeroModuleMainView', 1));
  await advance(500);
  const page = viewOf('HeroModuleMainView')!.grpSubView.getChildAt(0) as HeroModuleView;
  world.faults.late = 600;
  tap(page.grpSelButton.children[1]);
  await advance(400);
  tap(page.btnUp);
  await advance(2000);
  expect([1, 2].map((uid) => user.heroModule.getModulesVo(uid)!.lv)).toEqual([1, 2]);
  // a plan that the server refuses isn't shown
  await expect(until(user.heroModule.reqUsePlan(3))).rejects.toBeTruthy();
  expect(user.heroModule.curUseIngPlan).toBe(2);
});

test('who has no module is led to the study of some', async () => {
  const { until } = await login(owning([]));
  await loadView('HeroModuleMainView');
  await until(openView('HeroModuleMainView', 1));
  await advance(500);
  const window = viewOf('HeroModuleMainView')!;
  const page = window.grpSubView.getChildAt(0) as HeroModuleView;
  expect([page.grpCurPosition.visible, page.grpNone.visible]).toEqual([false, true]);
  tap(page.hint.btn);
  await advance(500);
  expect(window.tabButton.currentId).toBe(services.heroModule.moduleTabData[0].id);
});

test('a player locks, resets, takes off and breaks through, buys a plan and another suit, and shows a module', async () => {
  const list = [1, 2, 3, 4, 5, 6].map((position) => module(position, 1000 + position * 100 + 3, { lv: 10 }));
  const { until, role } = await login({
    ...owning(list, { plans: { 1: { 1: 1, 2: 2, 3: 3, 4: 4, 5: 5, 6: 6 } } }), bag: { 1: '1000', 2922: '0', 2923: '5' },
  });
  const { heroModule: model } = services;
  const { modules, bag } = role.parts as { modules: { plans: object }; bag: Record<number, string> };
  const own = (uid: number) => user.heroModule.getModulesVo(uid)!;
  const touch = async (part: Parameters<typeof tap>[0]) => {
    tap(part);
    await advance(1000);
  };
  const agree = () => touch(viewOf('CommonTipView')!.yesBtn);
  const views = ['CommonTipView', 'GetArticleView', 'HeroModuleMainView', 'ModuleChangeSuitView', 'ModuleEquipResView', 'ModuleChoosePositionView', 'ModuleInfoView'] as const;
  await Promise.all(views.map(loadView));

  await until(openView('ModuleChangeSuitView'));
  await advance(500);
  await touch((viewOf('ModuleChangeSuitView')!.grpList.getChildAt(2) as unknown as Skins.ModuleChangeSuitItemSkin).btnBattle);
  await agree();
  expect([bag[1], model.replaceSuitEffData.map(({ isBattle }) => isBattle), viewOf('ModuleChangeSuitView')])
    .toEqual(['700', [false, false, true, false], undefined]);
  await expect(until(user.heroModule.reqReplaceModuleSkill(3))).rejects.toBeTruthy();
  await until(user.heroModule.reqUnUse(1));
  await until(user.heroModule.reqUseModuleOrReplace(1, 1));
  await advance(500);
  expect([bag[1], model.replaceSuitEffData[2].isBattle]).toEqual(['700', true]);
  viewOf('ModuleEquipResView')!.closeWidget();

  await until(openView('HeroModuleMainView', 1));
  await advance(500);
  const window = viewOf('HeroModuleMainView')!;
  const page = window.grpSubView.getChildAt(0) as HeroModuleView;
  await touch(page.grpLock);
  expect([own(1).l, page.labLock.text]).toEqual([1, i18n(8003)]);
  await touch(page.btnReborn);
  await agree();
  expect([own(1).lv, Number(bag[2922])]).toEqual([1, model.getReGetMaterialByLv(10)[0].v]);
  await advance(500);
  // who taps twice takes off one
  for (const wait of [500, 1000]) {
    tap(page.btnUnUse.toStage(60, 30));
    await advance(wait);
  }
  expect([modules.plans, model.curSelPosiIdx]).toEqual([{ 1: { 2: 2, 3: 3, 4: 4, 5: 5, 6: 6 } }, 2]);
  await touch(page.grpSelButton.getChildAt(3)!);
  await agree();
  expect([Object.keys(modules.plans), bag[1]]).toEqual([['1', '2'], '200']);

  window.tabButton.onButtonClick(3);
  await advance(500);
  const breaking = window.grpSubView.getChildAt(0) as ModuleBreakView;
  await touch(breaking.imgAddModule);
  await touch(viewOf('ModuleChoosePositionView')!.btnChoose);
  await touch(breaking.btnBreak);
  expect([own(2).tid, own(2).aId!.length, bag[2923], model.pBreakModuleVo]).toEqual([1204, 1, '0', undefined]);

  await until(openView('ModuleInfoView', { uid: 2 }));
  await advance(500);
  await touch(viewOf('ModuleInfoView')!.btnShow);
  await touch(viewOf('ModuleInfoView')!.comPopTop.btnBack);
  const told = user.chat.getChatDatas(Channel.world).find(({ share }) => share?.mvo)!;
  ChatRouter.onLabelLinkClick({ data: { text: 'jump#module', svo: told } });
  await advance(500);
  expect([told.share!.mvo, viewOf('ModuleInfoView')!.btnShow.visible]).toMatchObject([{ tid: 1204 }, false]);
});
