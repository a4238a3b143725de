import { expect, test, vi } from 'vitest';
import { push } from '../../../standin/game/game.ts';
import { login } from '../../../standin/login.ts';
import { BattleData } from '../../battle/simulation/BattleData.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { inTurn, mayFight } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { GuideConfig, GuideForce } from './GuideConfig.ts';
import { fingerTargetMap } from './GuideConst.ts';
import { GuideUtils } from './GuideUtils.ts';

const shown = () => services.guide.stepConf?.id;
const said = () => services.guide.talkData?.id;
async function untilShown(step: number) {
  for (let i = 0; i < 400 && !(shown() === step && services.guide.isMoveFinish); i++) await advance(100);
  expect(shown()).toBe(step);
}

test('a new player is welcomed, fires a first skill, and the tutorial lets go', async () => {
  const { role } = await login({ guide: {} });
  await untilShown(101);
  // who only watches reads on
  await untilShown(102);
  while (!services.battle.inBattle) await advance(100);
  tap(viewOf('GuideView')!.hand);
  await advance(1500);
  expect([user.levels.getSkillUseNum(101), role.parts.guide.open, viewOf('GuideView')]).toEqual([1, [], undefined]);
});

test('what players have just done is not taught', async () => {
  const { role, until } = await login({ levels: { passed: 8 }, guide: {} });
  services.guide.resetIdleTime();
  await untilShown(102);
  tap({ x: 360, y: 1 });
  await until(user.hero.heroFight(3, user.hero.fightIds[0]));
  push(role, 4652, { gs: [7] });
  await advance(4000);
  expect([shown(), role.parts.guide.open, viewOf('GuideView')]).toEqual([undefined, [1], undefined]);
});

test('a lesson waits for the gold that it needs, and others come meanwhile', async () => {
  const { role, until } = await login({ levels: { passed: 5 }, bag: { 2: '10', 1022: '1' }, guide: { open: [9, 6] } });
  await untilShown(601);
  expect(role.parts.guide.open).toEqual([9, 6]);
  await until(user.guide.finish(6));
  await advance(8000);
  expect(shown()).toBeUndefined();
  user.resource.onBagUpdatePush([{ id: 2, c: '1000' }]);
  await untilShown(901);
});

test('the hand shows what comes next wherever the player is, and draws nobody out of a window', async () => {
  const { until } = await login({ levels: { passed: 2 }, guide: { open: [3] } });
  await until(loadView('BagView'));
  await untilShown(301);
  tap(viewOf('BottomNavigateView')!.btnDepot);
  await advance(3000);
  expect([viewOf('BagView')?.stage !== undefined, shown(), services.battle.isPaused]).toEqual([true, undefined, false]);
  closeView('BagView');
  await untilShown(301);
  // another way leads there, too
  route(1401);
  await untilShown(302);
  closeView('RecruitMainView');
  await untilShown(301);
  await advance(200);
  expect(said()).toBe(301);
});

test('a battle that something else holds stays held when the hand goes', async () => {
  const { until } = await login({ levels: { passed: 2 }, guide: { open: [3] } });
  await untilShown(301);
  services.battle.isPaused = true;
  await until(openView('BagView'));
  await advance(1000);
  expect([shown(), services.battle.isPaused]).toEqual([undefined, true]);
});

test('a hand and its words come and go together, and who gets there later is shown what comes next', async () => {
  const { role } = await login({ levels: { passed: 28 }, guide: { open: [21, 20] } });
  await untilShown(2101);
  await advance(200);
  // what has opened is told all the same
  expect([said(), services.open.isHide]).toEqual([2101, false]);
  await advance(20_000);
  expect([shown(), said()]).toEqual([2101, 2101]);
  // what the player has no mind to do holds up no other lesson
  await advance(5000);
  await untilShown(2001);
  for (let i = 0; i < 100 && shown(); i++) await advance(1000);
  expect(shown()).toBeUndefined();
  const { tips } = role.parts.guide;
  const later = await login({ levels: { passed: 28 }, guide: { open: [21], tips } });
  await advance(4000);
  expect(shown()).toBeUndefined();
  App.SceneMgr.runScene(SceneId.HOME);
  await untilShown(2102);
  expect(later.role.parts.guide.open).toEqual([21]);
});

test('what the player waits to hear comes before the next wave, and the hand goes until it is told', async () => {
  await login({ levels: { passed: 28 }, guide: { open: [21] } });
  vi.spyOn(services.battle, 'updateFrame').mockImplementation(() => void mayFight());
  await untilShown(2101);
  const told: string[] = [];
  for (const name of ['spoils', 'a hero']) inTurn('arrival', () => told.push(name));
  await advance(200);
  expect([told, shown()]).toEqual([[], undefined]);
  await advance(2500);
  expect([told, shown()]).toEqual([['spoils', 'a hero'], 2101]);
});

test('a lesson waits until the player has closed the window in which they are deciding', async () => {
  const { role } = await login({ levels: { passed: 8 } });
  await openView('MoraleView');
  push(role, 4652, { gs: [7] });
  await advance(5000);
  expect(shown()).toBeUndefined();
  closeView('MoraleView');
  await untilShown(701);
});

test('a boss is met undisturbed; who has lost to him is shown how to grow', async () => {
  await login({ levels: { passed: 9, lost: 10 }, bag: { 2: '100000' }, guide: { open: [10] } });
  vi.spyOn(services.battle, 'isBossBattle').mockReturnValue(true);
  await advance(8000);
  expect(shown()).toBeUndefined();
  services.idle.openLose({} as never);
  await advance(500);
  closeView('BattleResultLoseView');
  await untilShown(1001);
});

test('who comes back finds the camp in sight that the hand points at, and may look elsewhere meanwhile', async () => {
  await login({ levels: { passed: 20 }, guide: { open: [15], last: 1505 } });
  App.SceneMgr.runScene(SceneId.HOME);
  for (let visit = 0; visit < 2; visit++) {
    // nothing calls back whoever has left
    await advance(5000);
    expect(shown()).toBeUndefined();
    route(1501);
    await untilShown(1506);
    const { grpContent, itemEnemys: [camp] } = viewOf('FortMainView')!.mapView;
    const { y } = camp.toStage(0, 0);
    expect(Math.abs(y - 640)).toBeLessThan(250);
    const away = grpContent.scrollV > 400 ? 0 : 800;
    grpContent.scrollV = away;
    await advance(1000);
    expect(grpContent.scrollV).toBe(away);
    closeView('FortMainView');
  }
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
  await untilShown(404);
  expect(hand.visible).toBe(true);
});

test('a forced step opens its window and takes no other tap; a tip is read before its hand shows', async () => {
  const { until } = await login({ levels: { passed: 3 }, bag: { 2: '100000' } });
  await until(loadView('HeroMainView'));
  const step = GuideConfig.getGuideData(4)!;
  const { force, tipnum } = step;
  Object.assign(step, { force: GuideForce.FORCE, tipnum: 1 });
  user.guide.updateData({ gs: [4], lp: 0 });
  while (shown() !== 401) await advance(100);
  const { tip, rectTip, hand } = viewOf('GuideView')!;
  await advance(500);
  expect([tip.visible, hand.visible]).toEqual([true, false]);
  tap(rectTip);
  await advance(100);
  expect([tip.visible, hand.visible, user.guide.gt]).toEqual([false, true, { 401: 1 }]);
  tap(viewOf('BottomNavigateView')!.btnBase.toStage(20, 20));
  await advance(500);
  expect(App.SceneMgr.getCurrScene()).toBe(SceneId.IDLE);
  tap(services.guide.handData!.target.toStage(20, 20));
  await untilShown(402);
  Object.assign(step, { force, tipnum });
});

test('conditions and levels hold steps back', async () => {
  await login({ player: { level: 10 } });
  expect([GuideUtils.checkIsPass('22,28', '10,21001'), GuideUtils.checkIsPass('22,28', '11,21001'), GuideUtils.checkCondition(3, '')]).toEqual([true, false, true]);
  const step = GuideConfig.getGuideData(3)!;
  vi.spyOn(GuideConfig, 'getGuideData').mockReturnValue({ ...step, lv: '3-5' });
  const at = (curLevel: number, curProgress: number) => {
    Object.assign(BattleData.getInstance(), { curLevel, curProgress });
    return GuideUtils.checkBattleLv(3);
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

test('the hand that shows whoever rests how to shoot goes with the first shot', async () => {
  await login({ levels: { passed: 1 } });
  while (shown() === undefined) await advance(500);
  await untilShown(GuideConfig.getGuideData(GuideConfig.automaticid)!.id);
  while (!services.battle.inBattle) await advance(100);
  tap(viewOf('BattleView')!.raid!.grpTouch);
  await advance(200);
  expect([shown(), viewOf('GuideView')?.stage]).toEqual([undefined, undefined]);
});
