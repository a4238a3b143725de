import { now } from '../../engine/loop.ts';
import { BaseClass } from '../BaseClass.ts';
import { singleton } from '../singleton.ts';
import { TimerManager } from './TimerManager.ts';

type Deferred = (this: any, parameter: any) => unknown;

/** Work that may wait: run in order, about two milliseconds of it a tick. */
export class DelayOptMgr extends BaseClass {
  readonly TIME_THRESHOLD = 2;
  isRunning = false;
  readonly #queue: { owner: unknown; fn: Deferred; parameter: unknown }[] = [];

  addDelayOptFunction(owner: unknown, fn: Deferred, parameter?: unknown) {
    this.#queue.push({ owner, fn, parameter });
    this.start();
  }

  start() {
    if (this.isRunning) return;
    this.isRunning = true;
    singleton(TimerManager).doFrame(1, 0, this.runCachedFun, this);
  }

  stop() {
    this.isRunning = false;
    singleton(TimerManager).remove(this.runCachedFun, this);
  }

  clear() {
    this.#queue.length = 0;
  }

  runCachedFun() {
    if (!this.#queue.length) {
      this.stop();
      return;
    }
    const start = now();
    do {
      const { owner, fn, parameter } = this.#queue.shift()!;
      fn.call(owner, parameter);
    } while (this.#queue.length && now() - start <= this.TIME_THRESHOLD);
  }
}
