import { FrameDelay } from './FrameDelay.ts';

type Fn = (this: any) => unknown;

/** Runs what was registered one after another, with some ticks in between. */
export class FrameExecutor {
  readonly #delay = new FrameDelay();
  readonly #calls: { fn: Fn; owner: unknown }[] = [];

  constructor(private readonly delayFrame: number) {}

  regist(fn: Fn, owner?: unknown) {
    this.#calls.push({ fn, owner });
  }

  execute() {
    const next = this.#calls.shift();
    if (!next) return;
    // first: a call that fails doesn't stop those after it
    this.#delay.delayCall(this.delayFrame, this.execute, this);
    next.fn.call(next.owner);
  }
}
