import { callLater } from '../../engine/loop.ts';
import { singleton } from '../singleton.ts';
import { TimerManager } from './TimerManager.ts';

type Fn = (this: any) => unknown;

/** One call some ticks from now; a later one takes its place. */
export class FrameDelay {
  #fn: Fn | undefined;
  #owner: unknown;

  delayCall(ticks: number, fn: Fn, owner?: unknown) {
    this.#fn = fn;
    this.#owner = owner;
    callLater(() => singleton(TimerManager).doFrame(ticks, 1, this.#call, this), this);
  }

  #call() {
    this.#fn?.call(this.#owner);
  }
}
