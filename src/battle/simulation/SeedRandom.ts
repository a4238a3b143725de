/** Anything that a weighted choice can pick. */
export interface WeightAble<T> {
  getWeight(): number;
  getV(): T;
}

const FACTOR = 9301;
const STEP = 49297;
const STATES = 233280;

/**
 * The chance of the idle battle: one generator, seeded by the server for every wave. The same seed
 * and the same order of calls give the same fight, so each operation draws exactly once.
 */
export class SeedRandom {
  private seed = 0;

  setSeed(seed: number) {
    this.seed = seed;
  }

  /** The present state: it goes on from here. */
  getSeed() {
    return this.seed;
  }

  /** From `min` up to `max`. The upper bound comes first. */
  getRandom(max: number, min: number) {
    // products reach 2.2e9: plain arithmetic is exact, 32-bit operations are not
    this.seed = (FACTOR * this.seed + STEP) % STATES;
    return min + (this.seed / STATES) * (max - min);
  }

  nextInt(count: number) {
    return Math.floor(this.getRandom(count, 0));
  }

  /** True with the chance `rate`; a rate of 1 always succeeds. */
  calcSucRate(rate: number) {
    return this.getRandom(1, 0) <= rate;
  }

  /** The value of one entry, chosen by weight, or null when nothing weighs anything. */
  random<T>(entries: readonly WeightAble<T>[]): T | null {
    let total = 0;
    for (const entry of entries) total += entry.getWeight();
    const drawn = this.nextInt(total);
    let passed = 0;
    for (const entry of entries) {
      passed += entry.getWeight();
      if (drawn < passed) return entry.getV();
    }
    return null;
  }
}
