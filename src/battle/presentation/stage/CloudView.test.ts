/*
 * Runs the clouds and the change of land step by step with advance, after a login, and measures
 * when things happen. The first two tests open the clouds and tell them through partAfter what to
 * wait for. The last one holds back the loading of pictures and reads the battle's state
 * meanwhile.
 */
import { expect, test, vi } from 'vitest';
import { login } from '../../../../standin/login.ts';
import { user } from '../../../core/user.ts';
import { viewOf } from '../../../core/views.ts';
import { Group } from '../../../engine/components/Group.ts';
import { stage } from '../../../engine/display/Stage.ts';
import { TOUCH_TAP } from '../../../engine/events.ts';
import { resources } from '../../../engine/resources/resources.ts';
import { advance, tap } from '../../../engine/testing.ts';
import { App } from '../../../framework/App.ts';
import { BattleMgr, BattleState } from '../../simulation/BattleMgr.ts';
import { openClouds, partAfter } from './clouds.ts';

// Clouds ask for the land after 2 * 800 ms and take 800 more to part: 2400 when it is there, 2500
// + 800 when it comes late, 5000 + 800 when the longest wait runs out.
test.each([
  ['is there', () => Promise.resolve(), 2400],
  ['comes late', () => App.TimerMgr.sleep(2500), 3300],
  ['never comes', () => new Promise(() => {}), 5800],
])('clouds part when the land %s', async (_when, land, lasts) => {
  await login();
  openClouds();
  void partAfter(land());
  let ms = 0;
  for (; ms < 8000 && (ms === 0 || viewOf('CloudView')?.stage); ms += 100) await advance(100);
  expect(Math.abs(ms - lasts)).toBeLessThanOrEqual(300);
});

test.each(['once', 'tab'] as const)('who taps on in the clouds has a second to see what has come there: %s', async (taps) => {
  await login();
  await advance(3000);
  openClouds();
  void partAfter(Promise.resolve());
  await advance(100);
  const layer = viewOf('CloudView')!.parent!;
  const below = Object.assign(new Group(), { width: stage.width, height: stage.height, taps });
  layer.parent!.addChildAt(below, layer.parent!.getChildIndex(layer));
  const tapped = vi.fn();
  below.on(TOUCH_TAP, tapped);
  const seen = [];
  for (let ms = 0; ms < 5000; ms += 500) {
    tap({ x: 300, y: 600 });
    seen.push(tapped.mock.calls.length);
    await advance(500);
  }
  // The clouds opened 100 ms before the first tap, so they are gone at about 2300. The taps at
  // 2500 and 3000 still reach nothing, and the one at 3500 is the first to count.
  expect(seen).toEqual([0, 0, 0, 0, 0, 0, 0, 1, 2, 3]);
});

test('the fight on a new land begins when its pictures have come', async () => {
  await login();
  await advance(3000);
  const battle = BattleMgr.getInst();
  const load = vi.spyOn(resources, 'load').mockImplementation(() => App.TimerMgr.sleep(2000) as never);
  const { chapter } = user.levels;
  vi.spyOn(user.levels, 'chapter', 'get').mockReturnValue({ ...chapter, scene: chapter.scene + 1 });
  battle.setState(BattleState.LoadRes);
  const stateAfter = async (ms: number) => {
    await advance(ms);
    return battle.getState();
  };
  // The two waits add up: at 1500 ms the load of 2000 ms is still running, at 2500 it is over.
  expect([await stateAfter(1500), await stateAfter(1000)]).toEqual([BattleState.Init, BattleState.Battle]);
  load.mockRestore();
});
