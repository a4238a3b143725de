import { askedHere } from '../../core/attention.ts';
import { isStillHere } from '../../core/socket.ts';
import { App } from '../../framework/App.ts';

const LOOK_MS = 100;

/**
 * What a draw has brought, held back until its animation has ended. Players who turn to something else meanwhile, or have done
 * so before the reply, are told at once.
 */
export class HeldBack<Result> {
  #results: Result[] = [];
  #isHere = () => true;

  /** `show` gets all that has come since it was last called, and whether players still look at the draw: else it tells by lines. */
  constructor(private readonly show: (results: Result[], isHere: boolean) => void) {}

  add(result: Result): void {
    this.#results.push(result);
    this.#isHere = isStillHere() ? askedHere() : () => false;
    App.TimerMgr.doTimer(LOOK_MS, 0, this.#look, this);
    this.#look();
  }

  /** At the animation's end. */
  release(): void {
    const results = this.#results;
    this.#results = [];
    App.TimerMgr.remove(this.#look, this);
    if (results.length) this.show(results, this.#isHere());
  }

  #look() {
    if (!this.#isHere()) this.release();
  }
}
