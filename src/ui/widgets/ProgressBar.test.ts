/*
 * Plays a progress bar on the stage and checks value, maximum, label and light as it moves.
 * `makeBar` uses up the jump of the first request, so each test starts from a resting bar, and
 * `values` then runs it tick by tick until it rests. The expected numbers follow from a step of 2%
 * of the maximum, rounded up, times the current speed rate.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { stage } from '../../engine/display/Stage.ts';
import { advance, tick } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { startKit } from '../testing.ts';
import { ProgressBar } from './ProgressBar.ts';

/** A bar on the stage that shows the value already, so that the next request animates. */
function makeBar(value = 0, maximum = 100) {
  const bar = stage.addChild(Object.assign(new ProgressBar(), { width: 300 }));
  // Has to come after `addChild`: entering the stage sets `isFirstSet`, and this call jumps and
  // clears it.
  bar.playAnimation(value, maximum);
  return bar;
}

/** The values of the bar, tick by tick, until it rests. */
async function values(bar: ProgressBar) {
  const seen: string[] = [];
  // The limit ends the loop for a bar that never comes to rest.
  for (let i = 0; bar.isAni && i < 2000; i++) {
    await tick();
    seen.push(`${bar.value}/${bar.maximum}`);
  }
  return seen;
}

beforeEach(startKit);

test('the first request shows at once, the next one fills in steps of two per cent', async () => {
  const bar = makeBar(0);
  const step = vi.fn();
  bar.playAnimation(50, 100, false, false, step);
  const seen = await values(bar);
  expect([seen.length, seen[0], seen.at(-1), step.mock.calls.length]).toEqual([25, '2/100', '50/100', 25]);
  // The bar rests at 50 already, so the request is set at once and runs no callback: the count
  // stays 25.
  bar.playAnimation(50, 100, false, false, step);
  expect([bar.isAni, step.mock.calls.length]).toEqual([false, 25]);
  bar.removeSelf();
  stage.addChild(bar);
  bar.playAnimation(80, 100);
  expect([bar.isAni, bar.value]).toEqual([false, 80]);
});

test('a new level fills the old one first', async () => {
  const bar = makeBar(80);
  bar.playAnimation(30, 200, true, true);
  expect(bar.imgLight!.visible).toBe(true);
  const seen = await values(bar);
  // Nine steps of 2 lead from 80 to 98. The tenth fills the old level and starts the new one at 0
  // within the same step, so 100/100 is never seen; after that a step is 4, 2% of 200.
  expect(seen.slice(8, 12)).toEqual(['98/100', '0/200', '4/200', '8/200']);
  expect([seen.at(-1), bar.imgLight!.visible]).toEqual(['30/200', false]);
});

test('what waits comes in turn, and the faster the more it is', async () => {
  const bar = makeBar(0);
  bar.playAnimation(100, 100);
  for (let i = 0; i < 4; i++) bar.playAnimation(100, 100, false, true);
  // The first that waits needs 50 steps to the old end and 50 in the new level, at 10 ms each; the
  // other three start from a full bar and need only the second 50.
  expect(bar.remainTime).toBe(1000 + 3 * 500);
  const seen = await values(bar);
  // The first step still has rate 1. It leaves 2490 ms waiting, which makes the rate 1 + 2 = 3 and
  // the next steps 6.
  expect(seen.slice(0, 3)).toEqual(['2/100', '8/100', '14/100']);
  expect([seen.at(-1), bar.remainTime, bar.curSpeedRate]).toEqual(['100/100', 0, 1]);
  expect(seen.length).toBeLessThan(200);
});

test('without a maximum there is nothing to fill', async () => {
  const bar = makeBar(5);
  bar.playAnimation(7, 0);
  expect([bar.isAni, bar.labelDisplay!.text]).toEqual([false, '7/0']);
  bar.playAnimation(7, 100);
  bar.playAnimation(9, 100);
  bar.playAnimation(30, 0);
  bar.playAnimation(3, 0, false, true);
  bar.playAnimation(20, 100);
  // A maximum of 0 makes the step infinite, so the two requests without one end at once instead of
  // holding up the last.
  expect((await values(bar)).at(-1)).toBe('20/100');
  bar.setProgressValue(7, 0, true);
  expect(bar.labelDisplay!.text).toBe('0.00%');
});

test('set at once, it ends what runs and says what it is told to', async () => {
  const bar = makeBar(0);
  bar.playAnimation(90, 100);
  bar.setProgressValue(3, 8, true, 1);
  await advance(100);
  expect([bar.value, bar.labelDisplay!.text, bar.isAni]).toEqual([3, '37.5%', false]);
  bar.setPbrValue(3, 8);
  expect(bar.labelDisplay!.text).toBe('3/8');
  bar.playAnimation(8, 8);
  bar.setMax('已满级');
  expect([bar.value, bar.maximum, bar.labelDisplay!.text]).toEqual([100, 100, '已满级']);
  bar.playAnimation(50, 200);
  // The target lies below the current 100, so the first step is past it already and the bar lands
  // on 50.
  expect((await values(bar)).at(-1)).toBe('50/200');
  bar.resetProgress();
  expect([bar.value, bar.maximum, bar.isFirstSet]).toEqual([0, 0, true]);
});

test('off the stage nothing goes on', async () => {
  const bar = makeBar(0);
  bar.playAnimation(50, 100);
  bar.playAnimation(90, 100);
  bar.removeSelf();
  const { count } = App.TimerMgr;
  await advance(1000);
  expect([bar.isAni, bar.value, App.TimerMgr.count <= count]).toEqual([false, 0, true]);
});
