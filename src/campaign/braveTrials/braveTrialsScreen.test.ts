import { expect, test, vi } from 'vitest';
import { login } from '../../../standin/login.ts';
import { i18n } from '../../core/i18n.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { wallTime } from '../../engine/loop.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { stage } from '../../engine/display/Stage.ts';
import { advance, resizeWindow, rowsIn, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { BraveTrialsFight } from './BraveTrialsFight.ts';
import { BraveTrialsModel } from './BraveTrialsModel.ts';
import { BraveWarReportItemWidgets } from './BraveWarReportItemWidgets.ts';

const PAST = { levels: { passed: 100 }, player: { level: 22 }, bag: { 1: '1000', 2: '0' } };

async function show<Name extends 'BraveTrialsMainView' | 'BraveTrialsProfitPopView'>(name: Name) {
  await loadView(name);
  await openView(name);
  await advance(300);
  return viewOf(name)!;
}

test('the quick income shows what pays for it next, and lies never where the gathered one is taken', async () => {
  const { role, until } = await login({ ...PAST, braveTrials: { passed: 2, since: wallTime() } });
  const view = await show('BraveTrialsProfitPopView');
  const shown = () => [view.btnGet.label, view.labSurCount.visible && view.labSurCount.text, view.costConsume.visible];
  expect(shown()).toEqual([i18n(2661), false, false]);
  Object.assign(role.parts.braveTrials, { passed: 3 });
  await until(services.braveTrials.loadData());
  await advance(100);
  expect(shown()).toEqual([i18n(2595), i18n(2584, 1), false]);
  const placeOf = (button: DisplayObject) => button.toStage(0, 0);
  const [free, taken] = [placeOf(view.btnGet), placeOf(view.btnReceive)];
  tap(view.btnGet);
  await advance(300);
  expect(shown()).toEqual([i18n(2585, 2), i18n(2584, 4), true]);
  expect(placeOf(view.btnReceive)).toEqual(taken);
  expect(placeOf(view.btnGet).x).toBeGreaterThan(free.x + view.btnGet.width);
});

test('a milestone that was claimed before its list came is shown as taken', async () => {
  const { world } = await login(PAST);
  const view = await show('BraveTrialsMainView');
  view.tabView.onButtonClick(1);
  await advance(300);
  world.faults.late = 600;
  void BraveTrialsModel.getInstance().getPassData();
  await advance(300);
  const [first] = rowsIn(view.getContainer());
  tap(first.grpRew);
  await advance(2000);
  expect([first.imgReceive.visible, first.grpRew.visible]).toEqual([true, false]);
});

test('enemies come along the road, whatever way has led there', async () => {
  await login(PAST);
  await show('BraveTrialsMainView');
  const { leftEnemy, rightEnemy } = BraveTrialsFight.getInstance();
  expect(leftEnemy.length + rightEnemy.length).toBeGreaterThan(0);
});

test.each([[720, 1280], [720, 1560], [1024, 1366]])('on %i × %i the fight is in the middle, and nobody falls beyond its edges', async (width, height) => {
  await login(PAST);
  resizeWindow(width, height);
  App.ViewMgr.adaptViews();
  await show('BraveTrialsMainView');
  const { attackDistance, grpRole, player } = BraveTrialsFight.getInstance();
  const { leftSide, rightSide } = player!;
  const [left, right] = [leftSide - attackDistance, rightSide + attackDistance].map((x) => grpRole!.toStage(x, 0).x);
  expect(left).toBeGreaterThan(80);
  expect(Math.abs(stage.stageWidth - right - left)).toBeLessThan(2);
});

test('after a victory the next fight begins once, by a tap or by itself; at the top there is none', async () => {
  await login(PAST);
  // of the idle battle, which goes on meanwhile
  user.levels.showResult = false;
  await loadView('BraveTrialsMainView');
  const challenge = vi.spyOn(services.braveTrials, 'challengeNextLv').mockReturnValue(new Promise(() => {}));
  const reportAfter = (barrier: number) => Object.assign(stage.addChild(new BraveWarReportItemWidgets()), { data: barrier });
  // who has left the fight isn't pulled back into the next one
  const left = reportAfter(1);
  await advance(5500);
  expect([left.labTime.visible, challenge.mock.calls.length]).toEqual([false, 0]);
  left.removeSelf();
  App.SceneMgr.runScene(SceneId.BATTLE);
  const waiting = reportAfter(1);
  await advance(2500);
  // nobody is drawn out of their bag, nor into the fight as soon as they come back
  await openView('BagView');
  await advance(3500);
  closeView('BagView');
  // nor who looks for a way to close it
  for (let taps = 0; taps < 3; taps++) {
    await advance(3500);
    tap({ x: 5, y: 5 });
  }
  expect(challenge).not.toHaveBeenCalled();
  await advance(7000);
  expect([waiting.labTime.text, challenge.mock.calls.length]).toEqual([i18n(2549, 0), 1]);
  const tapped = reportAfter(2);
  tap(tapped.btnGoto);
  tap(tapped.btnGoto);
  const top = reportAfter(60);
  await advance(5500);
  expect([top.btnGoto.visible, challenge.mock.calls.length]).toEqual([false, 2]);
});

test.each([
  ['leaves as clouds begin to close: nothing has been fought', 100, SceneId.HOME, false],
  ['taps the way back below them: the fight comes', 600, SceneId.BATTLE, true],
])('when the next fight begins by itself, who %s', async (_who, after, scene, isFought) => {
  const { world } = await login(PAST);
  await loadView('BraveTrialsMainView');
  await loadView('CommonWarReportView');
  App.SceneMgr.runScene(SceneId.BATTLE);
  CommonUtils.showWarReport({ ob: [], extra: { widget: BraveWarReportItemWidgets, data: 1 } });
  await advance(1000);
  const report = viewOf('CommonWarReportView')!;
  const told = vi.spyOn(services.reportPlayer, 'tellOutcome');
  world.faults.late = 2000;
  const areClouds = () => viewOf('CloudView')?.stage !== undefined;
  while (areClouds()) await advance(100);
  while (!areClouds()) await advance(100);
  await advance(after);
  tap(report.btnBack.toStage(150, 30));
  await advance(4000);
  expect([App.SceneMgr.getCurrScene(), told.mock.calls.length, services.reportPlayer.getReport() !== undefined]).toEqual([scene, 0, isFought]);
});
