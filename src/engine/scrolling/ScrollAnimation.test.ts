/*
 * Checks that a ScrollAnimation works its value out from elapsed time, not from the number of
 * steps, and calls its endFunction on arrival but not after stop().
 */
import { expect, test, vi } from 'vitest';
import { uiHooks } from '../hooks.ts';
import { ScrollAnimation } from './ScrollAnimation.ts';
import { advance, tick } from '../testing.ts';
import { ease } from '../animation/tweens.ts';

test('moves a value by time, also when half of the steps are left out', async () => {
  const { animationStep } = uiHooks;
  let odd = false;
  uiHooks.animationStep = (time) => (odd = !odd) && animationStep(time);
  const seen: number[] = [];
  const animation = new ScrollAnimation(({ value }) => seen.push(value));
  const ended = vi.fn();
  Object.assign(animation, { from: 100, to: 0, duration: 40, ease: ease.quadOut, endFunction: ended });
  animation.play();
  for (let i = 0; i < 5; i++) await tick(10);
  uiHooks.animationStep = animationStep;
  // Steps run at 10, 30 and 50 ms of 40. quadOut turns 0.25 into 0.4375, so 100 falls to 56.25,
  // and 0.75 gives 6.25; at 50 the share is capped at 1, which sets `to` exactly.
  expect(seen).toEqual([expect.closeTo(56.25), expect.closeTo(6.25), 0]);
  expect([ended.mock.calls.length, animation.isPlaying]).toEqual([1, false]);
});

test('stopped, it stays where it is and reports no end', async () => {
  const ended = vi.fn();
  const animation = new ScrollAnimation(() => {});
  Object.assign(animation, { to: 100, duration: 100, endFunction: ended });
  animation.play();
  await advance(50);
  animation.stop();
  await advance(100);
  expect([animation.value, ended.mock.calls.length]).toEqual([expect.closeTo(50), 0]);
});
