import { expect, test, vi } from 'vitest';
import { advance, tick } from '../testing.ts';
import { ease, stopTweens, tween } from './tweens.ts';

/** Turns like a display object: its angle is kept between -180 and 180. */
class Wheel {
  x = 0;
  alpha = 1;
  #rotation = 0;
  get rotation() {
    return this.#rotation;
  }
  set rotation(value: number) {
    this.#rotation = value - 360 * Math.round(value / 360);
  }
}

test.each([
  ['linear', 0.25], ['quadOut', 0.4375], ['cubicOut', 0.578125], ['quintOut', 0.7626953125],
  ['sineIn', 0.0761204674887133], ['sineOut', 0.3826834323650898],
  ['backIn', -0.0641365625], ['backOut', 0.8174096875], ['bounceOut', 0.47265625], ['bounceInOut', 0.1171875],
] as const)('%s runs from 0 to 1 through its own quarter', (name, quarter) => {
  expect(ease[name](0)).toBeCloseTo(0);
  expect(ease[name](0.25)).toBeCloseTo(quarter);
  expect(ease[name](1)).toBeCloseTo(1);
});

test('steps follow each other, and time left over counts for the next', async () => {
  const wheel = new Wheel();
  const done = vi.fn();
  tween(wheel).to({ x: 100 }, 100).wait(50).call(done, wheel, 1, 2).to({ x: 0, alpha: 0 }, 100);
  await advance(100);
  expect(wheel.x).toBe(100);
  await tick(20);
  expect(done).not.toHaveBeenCalled();
  await tick(80);
  expect(done).toHaveBeenCalledExactlyOnceWith(1, 2);
  expect(done.mock.contexts[0]).toBe(wheel);
  expect(wheel.x).toBeCloseTo(50);
  expect(wheel.alpha).toBeCloseTo(0.5);
});

test('a slow start does not swallow the first movement', async () => {
  const wheel = new Wheel();
  tween(wheel).to({ x: 100 }, 100);
  await tick(5000);
  expect(wheel.x).toBeCloseTo(100 / 6);
  await tick(5000);
  expect(wheel.x).toBe(100);
});

test('quarter turns go on from the angle of the chain, or from where somebody else turned to', async () => {
  const wheel = new Wheel();
  tween(wheel).set({ rotation: 180 }).to({ rotation: 270 }, 100).to({ rotation: 360 }, 100).wait(100)
    .to({ rotation: 100 }, 100);
  await advance(150);
  expect(wheel.rotation).toBeCloseTo(-45);
  await advance(100);
  expect(wheel.rotation).toBe(0);
  wheel.rotation = 50;
  await advance(100);
  expect(wheel.rotation).toBeCloseTo(75);
});

test('every round begins from what the first one found', async () => {
  const wheel = new Wheel();
  const seen: number[] = [];
  tween(wheel, { times: 2 }).to({ x: -6 }, 20).to({ x: 6 }, 20);
  for (let i = 0; i < 6; i++) {
    await tick(i ? 10 : 5);
    seen.push(wheel.x);
  }
  expect(seen.map((x) => x.toFixed(1))).toEqual(['-1.5', '-4.5', '-3.0', '3.0', '-1.5', '-4.5']);
  await advance(100);
  expect(wheel.x).toBe(6);
});

test('a loop restarts once in a frame, however long that was', async () => {
  const wheel = new Wheel();
  const round = vi.fn();
  tween(wheel, { loop: true }).wait(10).call(round);
  await tick(5);
  await tick(10_000);
  expect(round).toHaveBeenCalledTimes(2);
  stopTweens(wheel);
  await tick(100);
  expect(round).toHaveBeenCalledTimes(2);
});

test('chains of one object run side by side until they are stopped, also from within', async () => {
  const wheel = new Wheel();
  tween(wheel).to({ x: 100 }, 100);
  tween(wheel).to({ alpha: 0 }, 100).set({ x: -1 });
  await advance(50);
  expect([wheel.x, wheel.alpha]).toEqual([expect.closeTo(50), expect.closeTo(0.5)]);
  tween(wheel).call(() => stopTweens(wheel)).set({ x: -2 });
  await tick();
  const { x } = wheel;
  await advance(200);
  expect(wheel.x).toBe(x);
});

test('a setter that stores nothing can be driven, and a chain begun by a call shows in the same frame', async () => {
  const seen: number[] = [];
  const flight = {
    get factor() {
      return 0;
    },
    set factor(value: number) {
      seen.push(value);
    },
  };
  tween(flight).to({ factor: 1 }, 20).call(() => tween(flight).set({ factor: 9 }));
  await tick(10);
  await tick(10);
  expect(seen).toEqual([expect.closeTo(0.5), 1, 9]);
});

test('a callback that throws stops neither its chain nor the others', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const [a, b] = [new Wheel(), new Wheel()];
  tween(a).call(() => { throw new Error('broken'); }).set({ x: 1 });
  tween(b).set({ x: 1 });
  await tick();
  await tick();
  expect([a.x, b.x, log.mock.calls.length]).toEqual([1, 1, 1]);
  log.mockRestore();
});
