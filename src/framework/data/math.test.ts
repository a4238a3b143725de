/*
 * Checks edge cases of the number helpers in a table, whose results are computed while tests are
 * collected, so a throwing helper fails the file rather than one case; then checks a bounded
 * queue.
 */
import { expect, test } from 'vitest';
import { math } from './math.ts';
import { Queue } from './Queue.ts';

test.each([
  ['bounds in the wrong order', math.clamp(5, 10, 0), 5],
  ['below both bounds', math.clamp(-1, 10, 0), 0],
  ['a power of two stays', math.nextPow2(64), 64],
  ['the next power of two', math.nextPow2(5), 8],
  ['the largest power of two', math.nextPow2(2 ** 30 + 1), 2 ** 31],
  ['no size', math.nextPow2(0), 0],
  ['on the way back', math.pingPong(3, 2), 1],
  ['before the start', math.repeat(-1, 3), 2],
  ['the last of equal parts', math.absMaxComponent({ x: 2, y: 2, z: -2 }), -2],
])('%s', (_case, result, expected) => expect(result).toBe(expected));

test('a full queue drops its oldest element and refuses none', () => {
  const queue = new Queue<number>(2);
  // Pushing 3 shifts out 1, leaving 2 and 3 for the pops.
  expect([1, 2, undefined, 3].map((element) => queue.push(element))).toEqual([true, true, false, true]);
  expect([queue.pop(), queue.pop(), queue.pop()]).toEqual([2, 3, undefined]);
});
