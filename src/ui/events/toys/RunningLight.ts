import { App } from '../../../framework/App.ts';
import type { Rhythm } from './rhythms.ts';

/** A light that runs around a ring, becomes slower and comes to rest on one of its cells. Cells count from 0. */
export class RunningLight {
  /** Where it stands; -1: nowhere. */
  at = -1;
  #target = -1;
  #end: ((isWhole: boolean) => void) | undefined;

  constructor(readonly count: number, private readonly show: (cell: number) => unknown) {}

  get isRunning(): boolean {
    return this.#end !== undefined;
  }

  /** Answers as toys do. Asked for a cell that the ring doesn't have, it rests where it has run out. */
  run(target: number, rhythm: Rhythm): Promise<boolean> {
    this.skip();
    this.#target = target;
    return new Promise((resolve) => {
      this.#end = resolve;
      this.#wait(rhythm, 0, 0, this.at + 1);
    });
  }

  /** At once to the cell where it would have come to rest. */
  skip(): void {
    if (!this.#end) return;
    if (this.#has(this.#target)) this.#stand(this.#target);
    this.#finish(false);
  }

  #wait(rhythm: Rhythm, steps: number, spent: number, begin: number) {
    const ms = rhythm.delay(steps, spent);
    const time = spent + ms;
    const isThere = this.at === this.#target || !this.#has(this.#target);
    if (steps && isThere && rhythm.mayRest(begin + steps, time)) {
      this.#later(rhythm.holdMs, () => this.#finish(true));
      return;
    }
    this.#later(ms, () => {
      this.#stand((this.at + 1) % this.count);
      this.#wait(rhythm, steps + 1, time, begin);
    });
  }

  #has(cell: number) {
    return Number.isInteger(cell) && cell >= 0 && cell < this.count;
  }

  #stand(cell: number) {
    this.at = cell;
    this.show(cell);
  }

  #later(ms: number, step: () => void) {
    App.TimerMgr.removeAll(this);
    App.TimerMgr.doTimer(ms, 1, step, this);
  }

  #finish(isWhole: boolean) {
    App.TimerMgr.removeAll(this);
    const end = this.#end;
    this.#end = undefined;
    end?.(isWhole);
  }
}
