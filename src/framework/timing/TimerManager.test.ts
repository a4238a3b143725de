import { expect, test, vi } from 'vitest';
import { advance, FRAME, spend, tick } from '../../engine/testing.ts';
import { App } from '../App.ts';
import { startFramework } from '../testing.ts';

test('a counted timer calls so often, then completes in the same tick', async () => {
  startFramework();
  const calls: string[] = [];
  const id = App.TimerMgr.doTimer(1000, 3, () => calls.push('call'), 1, () => calls.push('done'), 1)!;
  await advance(2990);
  expect(calls).toEqual(['call', 'call']);
  await advance(30);
  expect(calls).toEqual(['call', 'call', 'call', 'done']);
  expect(App.TimerMgr.isExistsByHandler(id)).toBe(false);
});

test('one timer for a pair: the later one replaces, a refused one changes nothing', async () => {
  startFramework();
  const fn = vi.fn();
  const first = App.TimerMgr.doTimer(100, 0, fn, 1)!;
  const second = App.TimerMgr.doTimer(50, 1, fn, 1)!;
  expect(second).toBeGreaterThan(first);
  expect(App.TimerMgr.doTimer(-1, 0, fn, 1)).toBeUndefined();
  expect(App.TimerMgr.doFrame(1, -1, fn, 1)).toBeUndefined();
  await advance(300);
  expect(fn).toHaveBeenCalledOnce();
});

test('late timers make up their calls one a tick; a pause counts as being late', async () => {
  startFramework();
  const passed: number[] = [];
  App.TimerMgr.doTimer(1000, 0, (ms) => passed.push(Math.round(ms)), 1);
  const frames = vi.fn();
  App.TimerMgr.doFrame(1, 0, frames, 1);
  App.TimerMgr.setDoTimerPause(true);
  await tick(5000);
  expect(passed).toEqual([]);
  expect(frames).toHaveBeenCalledOnce();
  App.TimerMgr.setDoTimerPause(false);
  await advance(FRAME * 10);
  expect(passed.length).toBe(5);
  expect(passed[0]).toBeGreaterThan(5000);
});

test('within a tick: removed timers are skipped, new ones wait, a failing one stops nobody', async () => {
  startFramework();
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const calls: string[] = [];
  const removed = () => calls.push('removed');
  const added = () => calls.push('added');
  App.TimerMgr.doFrame(1, 1, () => {
    App.TimerMgr.remove(removed, 1);
    App.TimerMgr.doFrame(0, 1, added, 1);
    throw new Error('on purpose');
  }, 1);
  App.TimerMgr.doFrame(1, 1, removed, 1);
  App.TimerMgr.doFrame(1, 1, () => calls.push('next'), 1);
  await tick();
  expect(calls).toEqual(['next']);
  await tick();
  expect(calls).toEqual(['next', 'added']);
  expect(error).toHaveBeenCalledOnce();
  expect(App.TimerMgr.count).toBe(0);
  error.mockRestore();
});

test('sleeps run side by side, and nextFrame is the next tick', async () => {
  startFramework();
  const order: string[] = [];
  void App.TimerMgr.sleep(100).then(() => order.push('100'));
  void App.TimerMgr.sleep(50).then(() => order.push('50'));
  void App.TimerMgr.nextFrame().then(() => order.push('frame'));
  void App.TimerMgr.sleep(-5).then(() => order.push('at once'));
  await advance(150);
  expect(order).toEqual(['at once', 'frame', '50', '100']);
});

test('deferred calls take about two milliseconds a tick, at least one call', async () => {
  startFramework();
  const done: number[] = [];
  const costs = [0.9, 0.9, 0.9, 0.9, 50, 0.9];
  costs.forEach((cost, i) => App.DelayOptMgr.addDelayOptFunction(undefined, () => {
    spend(cost);
    done.push(i);
  }));
  const after: number[] = [];
  for (let i = 0; i < 4; i++) {
    await tick();
    after.push(done.length);
  }
  expect(after).toEqual([3, 5, 6, 6]);
  expect(App.DelayOptMgr.isRunning).toBe(false);
});
