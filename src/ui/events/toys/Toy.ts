import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { Component } from '../../../engine/components/Component.ts';
import { beginDraw, endDraw } from '../../../core/attention.ts';

/**
 * Something in an event that plays a movement, for which somebody waits: `await die.throwTo(4)`. The answer is
 * true when it was seen to its end, and false when it was cut short: by `skip`, or because the page was closed.
 */
export abstract class Toy extends Component {
  readonly #clock = { at: 0 };
  #end: ((isWhole: boolean) => void) | undefined;

  get isPlaying(): boolean {
    return this.#end !== undefined;
  }

  /** Shows at once what the movement leads to. */
  skip(): void {
    this.#finish(false);
  }

  /** A movement that calls `done` at its end. A running one is cut short, and so is one that nobody sees. */
  protected play(move: (done: () => void) => void): Promise<boolean> {
    this.skip();
    beginDraw(this);
    return new Promise((resolve) => {
      this.#end = resolve;
      move(() => this.#finish(true));
      if (!this.stage) this.skip();
    });
  }

  /** Within a movement: calls `step` with 0 to 1 while the time runs, then goes on with `next`. */
  protected pass(ms: number, step: (at: number) => void, next: () => void): void {
    this.#clock.at = 0;
    step(0);
    tween(this.#clock, { onStep: ({ at }) => step(at) }).to({ at: 1 }, ms).call(next);
  }

  /** Overridable: stands as after the movement. */
  protected abstract settle(): void;

  protected override leftStage(): void {
    super.leftStage();
    this.skip();
  }

  #finish(isWhole: boolean) {
    const end = this.#end;
    if (!end) return;
    this.#end = undefined;
    endDraw(this);
    stopTweens(this.#clock);
    this.settle();
    end(isWhole);
  }
}
