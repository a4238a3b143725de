/*
 * Gathers number helpers that build on each other: random ranges scale a draw between two bounds,
 * `pingPong` folds what `repeat` wraps, and `Lerp` clamps its share before mixing. `Lerp` writes
 * into the caller's object; the others return their result. The seeded variants depend on their
 * arguments alone, while the plain random ones draw from the engine.
 */
import { random } from '../../engine/loop.ts';
import type { Point } from '../../engine/display/space.ts';

const EPSILON = 1e-6;

const clamp = (value: number, low: number, high: number) =>
  low > high ? Math.min(Math.max(value, high), low) : Math.min(Math.max(value, low), high);
const clamp01 = (value: number) => clamp(value, 0, 1);
const lerp = (from: number, to: number, share: number) => from + (to - from) * share;
const randomRange = (min: number, max: number) => random() * (max - min) + min;
const pseudoRandom = (seed: number) => ((9301 * seed + 49297) % 233280) / 233280;
const pseudoRandomRange = (seed: number, min: number, max: number) => pseudoRandom(seed) * (max - min) + min;
/**
 * Rounding down instead of using `%` lifts negative values into range: -1 with length 3 gives -1 +
 * 3 = 2.
 */
const repeat = (value: number, length: number) => value - Math.floor(value / length) * length;
/**
 * A tie goes to `b`.
 */
const absMax = (a: number, b: number) => (Math.abs(a) > Math.abs(b) ? a : b);

export const math = {
  EPSILON,
  // The tolerance grows with the larger number: around 1,000,000 it is about 1.
  equals: (a: number, b: number) => Math.abs(a - b) <= EPSILON * Math.max(1, Math.abs(a), Math.abs(b)),
  approx: (a: number, b: number, distance = EPSILON) => Math.abs(a - b) <= (distance || EPSILON),
  /** Bounds in the wrong order are exchanged. */
  clamp,
  clamp01,
  lerp,
  /** Writes the point between two points into `out`; the share stays within 0 and 1. */
  Lerp(x1: number, y1: number, x2: number, y2: number, share: number, out: Point) {
    out.x = lerp(x1, x2, clamp01(share));
    out.y = lerp(y1, y2, clamp01(share));
  },
  toRadian: (degrees: number) => (degrees * Math.PI) / 180,
  toDegree: (radians: number) => (radians * 180) / Math.PI,
  random: () => random(),
  randomRange,
  /** A whole number below `max`. */
  randomRangeInt: (min: number, max: number) => Math.floor(randomRange(min, max)),
  pseudoRandom,
  pseudoRandomRange,
  pseudoRandomRangeInt: (seed: number, min: number, max: number) => Math.floor(pseudoRandomRange(seed, min, max)),
  // Subtracting 1 first keeps powers of two: 64 becomes 63, with 26 leading zeros, so 2 ** 6; 5
  // becomes 4, with 29, so 2 ** 3.
  nextPow2: (value: number) => (value > 0 ? 2 ** (32 - Math.clz32(value - 1)) : 0),
  repeat,
  pingPong: (value: number, length: number) => length - Math.abs(repeat(value, 2 * length) - length),
  inverseLerp: (from: number, to: number, value: number) => (value - from) / (to - from),
  absMaxComponent: ({ x, y, z }: Point & { z: number }) => absMax(absMax(x, y), z),
  absMax,
};
