/*
 * Drives the frame loop through `tick` and `advance` and compares what ran, and in which order,
 * with what is expected. Most tests collect names or times in `seen`, so one array shows order and
 * count together. They cover the order within a frame, timers, callback lists, failing callbacks
 * and the hidden state.
 */
import { expect, test, vi } from 'vitest';
import { after, afterVisible, callLater, cancel, every, now, offFrame, onFrame, onPause, onResume, setPaused } from './loop.ts';
import { advance, FRAME, tick } from './testing.ts';

test('a frame runs later calls, callbacks, later calls again, and promise jobs after it', async () => {
  const seen: string[] = [];
  onFrame(() => {
    seen.push('frame');
    callLater(() => seen.push('later in frame'));
    void Promise.resolve().then(() => seen.push('promise'));
  });
  after(5, () => seen.push('timer'));
  callLater(() => seen.push('later'));
  await tick();
  // The 5 ms timer leads because it falls due before the frame. 'later in frame' still belongs to
  // the same frame: `runFrame` empties the call-later list again after the callbacks.
  expect(seen).toEqual(['timer', 'later', 'frame', 'later in frame', 'promise']);
});

test('timers fire in order of time, at their own time, and can be cancelled', async () => {
  const seen: number[] = [];
  const note = () => seen.push(Math.round(now()));
  after(40, note);
  after(10, note);
  cancel(after(20, note));
  const beat = every(30, note);
  await advance(100);
  cancel(beat);
  await advance(100);
  // The beats come at 30, 60 and 90. Cancelled at 100, the one due at 120 never shows in the
  // second `advance`.
  expect(seen).toEqual([10, 30, 40, 60, 90]);
  expect(now()).toBeCloseTo(200);
});

test('a pair is held once, and one removed by an earlier callback does not run', async () => {
  const second = vi.fn();
  // `offFrame` puts a new list in place while `runFrame` still walks the old one, so `second` is
  // skipped only because each call is looked up again before it runs.
  const first = vi.fn(() => offFrame(second));
  onFrame(first);
  onFrame(first);
  onFrame(second);
  await tick();
  expect(first).toHaveBeenCalledOnce();
  expect(first).toHaveBeenCalledWith(expect.closeTo(FRAME));
  expect(second).not.toHaveBeenCalled();
});

test('a callback that throws is reported, the others run', async () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  const fails = () => {
    throw new Error('broken');
  };
  const works = vi.fn();
  for (const add of [onFrame, callLater, (fn: () => void) => after(1, fn)]) {
    add(fails);
    add(works);
  }
  await tick();
  expect(works).toHaveBeenCalledTimes(3);
  expect(report).toHaveBeenCalledTimes(3);
  report.mockRestore();
});

test('a hidden game has no frames, but its clocks run', async () => {
  const seen: string[] = [];
  onPause(() => seen.push('pause'));
  onResume(() => seen.push('resume'));
  onFrame(() => seen.push('frame'));
  after(50, () => seen.push('timer'));
  setPaused(true);
  await advance(100);
  setPaused(false);
  await tick();
  expect(seen).toEqual(['pause', 'timer', 'resume', 'frame']);
});

test('after a time out of sight no timer waits for less than a clock can tell', async () => {
  await advance(1000 / 3);
  setPaused(true);
  await advance(1000 / 7);
  setPaused(false);
  const fired = vi.fn();
  // The waits run from about 1.4 to 429 ms, measured from a visible time with a long fraction.
  // Rounding can leave a rest too small to move the clock, and a timer set again for that rest
  // would never fire.
  for (let ms = 1; ms <= 300; ms++) afterVisible(ms / 0.7, fired);
  await advance(1000);
  expect(fired).toHaveBeenCalledTimes(300);
});
