import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import type { Label } from '../../engine/text/Label.ts';

const ROLL_MS = 220;

/** A number that counts up when it grows, and is just there when it is another's. */
export class RollingNumber {
  value = 0;
  #to = 0;
  #whose: unknown;

  constructor(private readonly label: () => Label) {}

  show(to: number, whose?: unknown) {
    const grows = whose === this.#whose && to > this.#to && this.#to > 0;
    if (to === this.#to && whose === this.#whose) return;
    this.#whose = whose;
    this.#to = to;
    stopTweens(this);
    if (grows) tween<RollingNumber>(this, { onStep: () => this.#write() }).to({ value: to }, ROLL_MS, ease.quadOut);
    else {
      this.value = to;
      this.#write();
    }
  }

  #write() {
    this.label().text = BigNumUtils.format(Math.ceil(this.value));
  }
}
