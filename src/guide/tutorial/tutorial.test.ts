import { expect, test, vi } from 'vitest';
import { push } from '../../../standin/game/game.ts';
import { login } from '../../../standin/login.ts';
import { BattleData } from '../../battle/simulation/BattleData.ts';
import { BattleViewModel } from '../../battle/presentation/results/BattleViewModel.ts';
import { held } from '../../core/attention.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { GuideConfig, GuideForce } from './GuideConfig.ts';
import { fingerTargetMap } from './GuideConst.ts';
import { GuideUtils } from './GuideUtils.ts';

const shown = () => services.guide.handData?.stepConf.id;
async function untilShown(step: number) {
  for (let i = 0; i < 100 && !(shown() === step && services.guide.isMoveFinish); i++) await advance(100);
  expect(shown()).toBe(step);
}

test('a new player is welcomed, fires a first skill, and the tutorial lets go', async () => {
  const { role } = await login({ guide: {} });
  await untilShown(101);
  expect(viewOf('GuideView')!.grpClick.visible).toBe(true);
  tap(viewOf('GuideView')!.hand);
  await untilShown(103);
  while (!services.battle.inBattle) await advance(100);
  tap(viewOf('GuideView')!.hand);
  await advance(1500);
  expect([user.levels.getSkillUseNum(101), role.parts.guide.open, viewOf('GuideView')]).toEqual([1, [], undefined]);
});

test('who taps the welcome away by the skill that comes next has cast it', async () => {
  await login({ guide: {} });
  await untilShown(101);
  await advance(400);
  const { comSkill1 } = viewOf('BattleView')!;
  tap(comSkill1.toStage(comSkill1.width / 2, comSkill1.height / 2));
  await advance(4000);
  expect([user.levels.getSkillUseNum(101), viewOf('GuideView')]).toEqual([1, undefined]);
});

test('the welcome of somebody who only watches leads on when it was read', async () => {
  await login({ guide: {} });
  await untilShown(101);
  await advance(7000);
  expect(shown()).toBe(101);
  await advance(2000);
  await untilShown(103);
});

test('what the hand points at takes taps to its edges', async () => {
  await login({ levels: { passed: 2 }, guide: { open: [3] } });
  await untilShown(301);
  tap(viewOf('GuideView')!.hand);
  await untilShown(302);
  await advance(400);
  const { target } = services.guide.handData!;
  tap(target.toStage(target.width - 5, 20));
  await untilShown(303);
});

test('who gets by themselves where the hand points is shown what comes there', async () => {
  await login({ levels: { passed: 2 }, guide: { open: [3] } });
  await untilShown(301);
  route(1401);
  await untilShown(302);
});

test('a step whose part never shows gives way', async () => {
  const { role } = await login({ levels: { passed: 2 }, guide: { open: [3] } });
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(fingerTargetMap[7]!, 'find').mockReturnValue(undefined);
  await advance(4000);
  expect([role.parts.guide.open, viewOf('GuideView')]).toEqual([[], undefined]);
});

test('what the tutorial gives way to is not closed by its jumps', async () => {
  await login({ levels: { passed: 2 } });
  const resultInfo = BattleViewModel.getInstance().setBattleStat(services.battle.actArray);
  void openView('BattleStatisticsView', { resultInfo, battleResNpcDatas: [] });
  void openView('MoraleView');
  await advance(500);
  expect(viewOf('MoraleView')).toBeDefined();
  fingerTargetMap[1]!.jumpFunc!();
  await advance(500);
  expect([viewOf('MoraleView'), viewOf('BattleStatisticsView')?.visible]).toEqual([undefined, true]);
});

test('conditions and levels hold steps back', async () => {
  await login({ player: { level: 10 } });
  expect([GuideUtils.checkIsPass('22,28', '10,21001'), GuideUtils.checkIsPass('22,28', '11,21001'), GuideUtils.checkCondition(3, '')]).toEqual([true, false, true]);
  const step = GuideConfig.getGuideData(3)!;
  vi.spyOn(GuideConfig, 'getGuideData').mockReturnValue({ ...step, lv: '3-5' });
  const at = (curLevel: number, curProgress: number) => {
    Object.assign(BattleData.getInstance(), { curLevel, curProgress });
    return GuideUtils.checkBattleLv(step);
  };
  user.guide.loadGs = [];
  expect([at(3, 5), at(3, 6), at(4, 1)]).toEqual([false, true, true]);
  user.guide.loadGs = [3];
  expect(at(1, 1)).toBe(true);
});

test('every step of the tutorial has its target', async () => {
  await login();
  expect(TableReader.rows('guide_guide').filter(({ finger }) => !fingerTargetMap[finger])).toEqual([]);
});

test('a tip is read before the hand shows, so often as it should; whoever closes the tutorial has peace', async () => {
  const { role } = await login({ levels: { passed: 1 } });
  Object.assign(GuideConfig.getGuideData(2, 2)!, { tipnum: 1 });
  const show = async () => {
    user.guide.updateData({ gs: [2], lp: 0 });
    await advance(3000);
    const { tip, hand } = viewOf('GuideView')!;
    return [tip.stage && tip.visible, hand.visible];
  };
  expect(await show()).toEqual([true, false]);
  tap(viewOf('GuideView')!.rectTip);
  await advance(100);
  expect([viewOf('GuideView')!.hand.visible, role.parts.guide.tips]).toEqual([true, { 202: 1 }]);
  closeView('GuideView');
  expect(await show()).toEqual([undefined, true]);
  GuideUtils.closeGuide();
  user.guide.updateData({ gs: [3], lp: 0 });
  await advance(1000);
  expect([viewOf('GuideView'), services.battle.isPaused]).toEqual([undefined, false]);
});

test('a guide team that ends while a login settles stays over', async () => {
  await login({ levels: { passed: 2 }, guide: { open: [3] } });
  await untilShown(301);
  await Promise.all([user.guide.loadData(), advance(50)]);
  await Promise.all([user.guide.finish(3), advance(50)]);
  await advance(1000);
  expect(user.guide.gs).toEqual([]);
});

test('a guide team whose end got lost with the line is over for the server, too', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { world, role } = await login({ levels: { passed: 3 }, bag: { 2: '1000' }, guide: { open: [4] } });
  await untilShown(401);
  world.faults.silent.add(4653);
  user.guide.finish(4).catch(() => {});
  await advance(100);
  world.faults.silent.clear();
  for (const session of [...world.sessions]) session.close();
  await advance(5000);
  expect([role.parts.guide.open, user.guide.gs]).toEqual([[], []]);
});

test('who leaves the base, or logs in again, in the middle of a guide team is shown the way back', async () => {
  await login({ levels: { passed: 14 }, guide: { open: [14], last: 1402 } });
  await untilShown(1401);
  tap(viewOf('GuideView')!.hand);
  await untilShown(1402);
  App.SceneMgr.runScene(SceneId.IDLE);
  await untilShown(1401);
});

test('who was shown the way and has left is only pointed at it, and held up by nothing', async () => {
  const { role } = await login({ levels: { passed: 24 }, guide: { open: [20] } });
  const { battle } = services;
  const state = () => [shown(), battle.isPaused, viewOf('GuideView')!.grpClick.visible, viewOf('GuideView')!.talk.visible, held().has('lesson')];
  await untilShown(2001);
  await advance(200);
  expect(state()).toEqual([2001, false, false, true, true]);
  tap(viewOf('GuideView')!.hand);
  await untilShown(2002);
  tap(viewOf('GuideView')!.hand);
  await untilShown(2003);
  // the way out of a window is open
  tap(viewOf('ExpeditionMainView')!.comPopTop.btnBack);
  await untilShown(2002);
  expect(viewOf('ExpeditionMainView')).toBeUndefined();
  tap(viewOf('BottomNavigateView')!.btnBase);
  await untilShown(2001);
  await advance(200);
  expect(state()).toEqual([2001, false, false, false, false]);
  // the next lesson doesn't wait for it
  role.parts.guide.open = [20, 21];
  push(role, 4652, { gs: [20, 21] });
  // nor does anything else wait for that one before its turn
  await advance(100);
  expect(held().has('lesson')).toBe(false);
  await untilShown(2101);
  await advance(200);
  expect([user.guide.gs, state()[3]]).toEqual([[21], true]);
});

test('who does something else loses nothing: words go when they were read, then the hand', async () => {
  const { role, until } = await login({ levels: { passed: 2 }, guide: { open: [3] } });
  await until(loadView('BagView'));
  await untilShown(301);
  const state = () => [viewOf('GuideView')?.hand.visible, viewOf('GuideView')?.talk.visible, services.battle.isPaused];
  await advance(2000);
  expect(state()).toEqual([true, true, false]);
  // words under a window are still to be read
  tap(viewOf('BottomNavigateView')!.btnDepot);
  await advance(9000);
  expect(viewOf('BagView')?.stage).toBeDefined();
  closeView('BagView');
  await advance(4000);
  expect(state()).toEqual([true, true, false]);
  await advance(4000);
  expect(state()).toEqual([true, false, false]);
  await advance(41_000);
  expect(role.parts.guide.open).not.toContain(3);
});

test('who goes where a hand has led when that is gone is shown what comes there, and who passes by that, too, is left alone', async () => {
  const { role, until } = await login({ levels: { passed: 28 }, guide: { open: [21] } });
  await untilShown(2101);
  await advance(52_000);
  expect([viewOf('GuideView')!.hand.visible, held().has('guide'), role.parts.guide.open]).toEqual([false, false, [21]]);
  const { tips } = role.parts.guide;
  // after a lost reply the data are fetched anew
  await until(user.guide.loadData());
  await advance(1000);
  App.SceneMgr.runScene(SceneId.HOME);
  await untilShown(2102);
  await advance(1000);
  expect([viewOf('GuideView')!.hand.visible, viewOf('GuideView')!.talk.visible]).toEqual([true, true]);
  await advance(52_000);
  expect(role.parts.guide.open).toEqual([]);
  // who has never gone there is left alone from the next login on
  const later = await login({ levels: { passed: 28 }, guide: { open: [21], tips } });
  await advance(3000);
  expect([later.role.parts.guide.open, shown()]).toEqual([[], undefined]);
});

test('the lesson about the first skill bars no way, and its words go when they are read', async () => {
  await login({ guide: {} });
  services.guide.resetIdleTime();
  await untilShown(103);
  await advance(200);
  const { talk, hand } = viewOf('GuideView')!;
  expect(talk.visible).toBe(true);
  tap(viewOf('BottomNavigateView')!.btnBase);
  await advance(1000);
  expect(App.SceneMgr.getCurrScene()).toBe(SceneId.HOME);
  tap(viewOf('BottomNavigateView')!.btnBase);
  await untilShown(103);
  await advance(9000);
  expect([hand.visible, talk.visible]).toEqual([true, false]);
  // it makes room for a villain's entrance
  const coming = vi.spyOn(services.battle, 'isBossComing', 'get').mockReturnValue(true);
  await advance(100);
  expect(hand.visible).toBe(false);
  coming.mockRestore();
  await advance(100);
  expect(hand.visible).toBe(true);
});

test('a step is done by the reply to its own tap, not by what its window has asked for', async () => {
  const { world } = await login({ levels: { passed: 28 }, guide: { open: [21], last: 2103 } });
  await untilShown(2101);
  route(3702);
  await advance(1000);
  world.faults.late = 2500;
  user.guide.recordStep(2103).catch(() => {});
  await untilShown(2103);
  tap(viewOf('GuideView')!.hand);
  await untilShown(2104);
  tap(viewOf('GuideView')!.hand);
  await untilShown(2105);
});

test('the hand isn\'t there while what its tap has asked for is on its way', async () => {
  const { world } = await login({ levels: { passed: 3 }, bag: { 2: '100000' }, guide: { open: [4] } });
  await untilShown(401);
  tap(viewOf('GuideView')!.hand);
  await untilShown(402);
  const { hand } = viewOf('GuideView')!;
  world.faults.late = 3000;
  tap(hand);
  await advance(1000);
  expect([shown(), hand.visible]).toEqual([402, false]);
  await untilShown(403);
  expect(hand.visible).toBe(true);
});

test('a guide team waits until the player has closed the window in which they are deciding', async () => {
  const { role } = await login({ levels: { passed: 8 } });
  await openView('MoraleView');
  push(role, 4652, { gs: [7], lp: 602 });
  await advance(5000);
  expect([viewOf('MoraleView')?.stage !== undefined, shown()]).toEqual([true, undefined]);
  closeView('MoraleView');
  await untilShown(701);
});

test('the fight stands still only while the hand shows and takes the controls, however its window came to be there', async () => {
  const { role } = await login({ levels: { passed: 6 }, bag: { 2: '1000' }, guide: { open: [4] } });
  const { battle } = services;
  const forced = [GuideConfig.getGuideData(4)!, GuideConfig.getGuideData(7)!];
  for (const step of forced) step.force = GuideForce.FORCE;
  const isHeld = () => {
    const view = viewOf('GuideView');
    return view?.stage !== undefined && view.grpClick.visible && view.hand.stage !== undefined && view.hand.visible;
  };
  const agrees = async (ms: number) => {
    for (let passed = 0; passed < ms; passed += 100) {
      await advance(100);
      expect(battle.isPaused).toBe(isHeld());
    }
    return battle.isPaused;
  };
  await untilShown(401);
  expect(await agrees(500)).toBe(true);
  // a celebration hides the hand
  ItemUtils.showAward([{ k: 2, v: 1 }]);
  await advance(500);
  expect(await agrees(500)).toBe(false);
  closeView('GetArticleView');
  expect(await agrees(500)).toBe(true);
  tap(viewOf('GuideView')!.hand);
  await untilShown(402);
  tap(viewOf('GuideView')!.hand);
  await untilShown(403);
  expect(await agrees(500)).toBe(false);
  // the next guide team waits for the end of this very fight, and its window opens all the same
  vi.spyOn(battle, 'isBossBattle').mockReturnValue(true);
  push(role, 4652, { gs: [7], lp: 403 });
  closeView('HeroMainView');
  await agrees(3000);
  void openView('GuideView');
  expect([await agrees(3000), shown()]).toEqual([false, undefined]);
  vi.restoreAllMocks();
  await untilShown(701);
  expect(await agrees(500)).toBe(true);
  for (const step of forced) step.force = GuideForce.SOFT;
});

test('a row of taps that begins at the hand goes on at the button', async () => {
  await login({ levels: { passed: 4 }, bag: { 2: '1000000' }, guide: { open: [9] } });
  await untilShown(901);
  tap(viewOf('GuideView')!.hand);
  await untilShown(902);
  await advance(400);
  const { target } = services.guide.handData!;
  const at = target.toStage(target.width / 2, target.height / 2);
  const before = user.level.level;
  for (let taps = 0; taps < 6; taps++) {
    tap(at);
    await advance(160);
  }
  expect(user.level.level - before).toBeGreaterThanOrEqual(5);
});

test('a row of taps at a button closes no window when the hand leaves that for the way back', async () => {
  await login({ levels: { passed: 3 }, bag: { 2: '1000000' }, guide: { open: [4] } });
  await untilShown(401);
  tap(viewOf('GuideView')!.hand);
  await untilShown(402);
  await advance(400);
  const { target } = services.guide.handData!;
  const at = target.toStage(target.width / 2, target.height / 2);
  tap(at);
  while (!(shown() === 403 && viewOf('GuideView')!.hand.stage)) await advance(10);
  for (let taps = 0; taps < 20; taps++) {
    tap(at);
    await advance(20);
  }
  expect([target.stage !== undefined, shown()]).toEqual([true, 403]);
});

test('what players have found out by themselves is not taught', async () => {
  const { role, until } = await login({ levels: { passed: 8 } });
  tap({ x: 360, y: 1 });
  await until(user.hero.heroFight(3, user.hero.fightIds[0]));
  push(role, 4652, { gs: [7], lp: 602 });
  await advance(4000);
  expect([shown(), user.guide.gs, viewOf('GuideView')]).toEqual([undefined, [], undefined]);
});

test('who shoots already needs no welcome', async () => {
  await login({ guide: {} });
  services.guide.resetIdleTime();
  await untilShown(103);
});

test('the hand that shows whoever rests how to shoot goes with the first shot', async () => {
  await login({ levels: { passed: 1 } });
  while (shown() === undefined) await advance(500);
  await untilShown(GuideConfig.getGuideData(GuideConfig.automaticid)!.id);
  tap(viewOf('BattleView')!.raid!.grpTouch);
  await advance(200);
  expect([shown(), viewOf('GuideView')?.stage]).toEqual([undefined, undefined]);
});

test('a tap that was on its way when a guide team came leads where it was meant to', async () => {
  const { role, until } = await login({ levels: { passed: 8 } });
  await until(loadView('BagView'));
  push(role, 4652, { gs: [7], lp: 602 });
  while (!viewOf('GuideView')) await advance(50);
  tap(viewOf('BottomNavigateView')!.btnDepot);
  await advance(3000);
  expect([viewOf('BagView')?.stage !== undefined, shown()]).toEqual([true, undefined]);
  closeView('BagView');
  await untilShown(701);
});

test('steady taps at the way back lead back, also if they began before the hand was there', async () => {
  await login({ levels: { passed: 4 }, bag: { 2: '1000000' }, guide: { open: [9] } });
  for (const step of [901, 902]) {
    await untilShown(step);
    tap(viewOf('GuideView')!.hand);
  }
  const { btnBack } = viewOf('HeroAvatarUpView')!.comTop;
  const at = btnBack.toStage(btnBack.width / 2, btnBack.height / 2);
  for (let taps = 0; taps < 15; taps++) {
    tap(at);
    await advance(200);
  }
  expect(viewOf('HeroAvatarUpView')).toBeUndefined();
});
