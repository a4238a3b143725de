import { now } from '../../engine/loop.ts';
import { BaseClass } from '../BaseClass.ts';
import { Log } from '../Log.ts';

/** Tells which piece of work takes longer than it should. Off until switched on. */
export class DebugUtils extends BaseClass {
  #on = false;
  #threshold = 3;
  readonly #starts = new Map<string, number>();

  isOpen(flag: boolean) {
    this.#on = flag;
  }

  get isDebug() {
    return this.#on;
  }

  setThreshold(ms: number) {
    this.#threshold = ms;
  }

  start(key: string) {
    if (this.#on) this.#starts.set(key, now());
  }

  /** Milliseconds since the start of that key. */
  stop(key: string) {
    const start = this.#starts.get(key);
    if (!this.#on || start === undefined) return 0;
    const cost = now() - start;
    if (cost > this.#threshold) Log.trace(`${key} cost: ${cost}ms`);
    return cost;
  }
}
