/*
 * Pins the generator's exact numbers and its count of draws, because a fight can be repeated from
 * its seed only while both stay the same.
 */
import { expect, test } from 'vitest';
import { SeedRandom } from './SeedRandom.ts';
import { WeightEntry } from './skills/Skill.ts';

test('a seed fixes all draws', () => {
  const random = new SeedRandom();
  expect(random.getRandom(1, 0)).toBe(49297 / 233280);
  // A range of 0 yields 0 each time, yet the state must still move on.
  const states = Array.from({ length: 3 }, () => {
    random.nextInt(0);
    return random.getSeed();
  });
  expect(states).toEqual([165494, 127551, 172348]);

  random.setSeed(12345);
  expect([random.nextInt(6), random.nextInt(6), random.nextInt(6)]).toEqual([2, 0, 2]);
});

test('a chance of 1 always succeeds, one below 0 never', () => {
  const random = new SeedRandom();
  // The rate below 0 matters: the comparison includes equality, so a rate of 0 would succeed on a
  // draw of exactly 0.
  const draws = (rate: number) => Array.from({ length: 500 }, () => random.calcSucRate(rate));
  expect(draws(1)).not.toContain(false);
  expect(draws(-0.01)).not.toContain(true);
});

test('a weighted choice draws once, also when nothing can be chosen', () => {
  const pick = (seed: number, weights: number[]) => {
    const random = new SeedRandom();
    random.setSeed(seed);
    const value = random.random(weights.map((weight, index) => new WeightEntry(index + 1, weight)));
    // Recomputes a single step from the seed; NaN equals no expected count, so a second or a
    // missing draw fails the test.
    return { value, draws: (9301 * seed + 49297) % 233280 === random.getSeed() ? 1 : NaN };
  };
  // the first draw from 0 is 0.211, from 12345 it is 0.413
  expect(pick(0, [30, 70])).toEqual({ value: 1, draws: 1 });
  expect(pick(12345, [30, 70])).toEqual({ value: 2, draws: 1 });
  // The draw is 0 here, and an entry of weight 0 must not take it.
  expect(pick(0, [0, 1])).toEqual({ value: 2, draws: 1 });
  expect(pick(0, [0, 0])).toEqual({ value: null, draws: 1 });
  expect(pick(0, [])).toEqual({ value: null, draws: 1 });
});
