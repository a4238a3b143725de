import { askedHere } from '../../core/attention.ts';
import { GameData } from '../../core/GameData.ts';
import { isStillHere } from '../../core/socket.ts';
import { App } from '../../framework/App.ts';
import { busyUntil } from '../../framework/place.ts';

const LOOK_MS = 100;

/**
 * What a draw has brought, held back until its animation has ended. Players who turn to something else meanwhile, or have done
 * so before the reply, are told at once. Until then the button that draws is busy.
 */
export class HeldBack<Result> {
  #results: Result[] = [];
  #isHere = () => true;
  /** Free the buttons that have drawn. */
  #frees: (() => void)[] = [];

  /** `show` gets all that has come since it was last called, and whether players still look at the draw: else it tells by lines. */
  constructor(private readonly show: (results: Result[], isHere: boolean) => void) {}

  add(result: Result): void {
    this.#results.push(result);
    busyUntil(new Promise<void>((free) => this.#frees.push(free)));
    this.#isHere = isStillHere() ? askedHere() : () => false;
    App.TimerMgr.doTimer(LOOK_MS, 0, this.#look, this);
    this.#look();
  }

  /** At the animation's end. */
  release(): void {
    const results = this.#results;
    this.#results = [];
    App.TimerMgr.remove(this.#look, this);
    const isHere = this.#isHere();
    // nothing is told over the login screen
    if (results.length && (isHere || GameData.readyNotify)) this.show(results, isHere);
    for (const free of this.#frees.splice(0)) free();
  }

  #look() {
    if (!this.#isHere()) this.release();
  }
}
