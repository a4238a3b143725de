import { now } from '../../engine/loop.ts';

/** How often and when something was last used. */
export class LRUObject {
  lru = 0;
  refcount = 0;
  total = 0;

  estimateObjectIdleTime(time: number) {
    return time - this.lru;
  }
}

/** Tells what nobody has used for a while. Without a capacity (-1) there may be any number. */
export class LRU {
  readonly #entries = new Map<string, LRUObject>();

  constructor(private readonly idleTime: number, private readonly capacity = -1) {}

  static getLRUCache(idleTime: number, capacity = -1) {
    return new LRU(idleTime, capacity);
  }

  get size() {
    return this.#entries.size;
  }

  getLRUClock() {
    return now();
  }

  /** An access. */
  get(key: string): LRUObject {
    let entry = this.#entries.get(key);
    if (!entry) this.#entries.set(key, (entry = new LRUObject()));
    entry.lru = this.getLRUClock();
    entry.refcount = Math.max(1, entry.refcount + 1);
    entry.total++;
    return entry;
  }

  put(key: string) {
    const entry = this.#entries.get(key);
    if (entry) entry.refcount--;
  }

  /** Forgets an entry that has been idle for long enough, and says so. */
  freeMemoryIfNeeded(key: string) {
    const entry = this.#entries.get(key);
    return entry !== undefined && this.#isIdle(entry) && this.#entries.delete(key);
  }

  delete(key: string) {
    this.#entries.delete(key);
  }

  pluck(wanted: (entry: LRUObject) => boolean) {
    return [...this.#entries].filter(([, entry]) => wanted(entry));
  }

  /** What could be freed, the least used first. */
  getClearArray(): string[] {
    const excess = this.capacity < 0 ? Infinity : this.size - this.capacity;
    if (excess < 0) return [];
    return this.pluck((entry) => entry.refcount <= 0 && this.#isIdle(entry))
      .toSorted(([, a], [, b]) => a.total - b.total)
      .slice(0, excess)
      .map(([key]) => key);
  }

  #isIdle(entry: LRUObject) {
    return entry.estimateObjectIdleTime(this.getLRUClock()) >= this.idleTime;
  }
}
