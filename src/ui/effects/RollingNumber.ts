import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';

const ROLL_MS = 220;
/** So long counts the band that tells of a new fight score, and whatever else shows it. */
export const SCORE_MS = 850;

/** A number that counts up when it grows, and is just there when it is another's. */
export class RollingNumber {
  value = 0;
  #to = 0;
  #whose: unknown;
  #write: (value: number) => void = () => {};

  constructor(private readonly ms = ROLL_MS) {}

  show(to: number, write: (value: number) => void, whose?: unknown) {
    const isSame = whose === this.#whose;
    if (!isSame || to !== this.#to) {
      stopTweens(this);
      if (isSame && to > this.#to && this.#to > 0) tween<RollingNumber>(this, { onStep: () => this.#tell() }).to({ value: to }, this.ms, ease.quadOut);
      else this.value = to;
    }
    this.#to = to;
    this.#whose = whose;
    this.#write = write;
    this.#tell();
  }

  #tell() {
    this.#write(Math.ceil(this.value));
  }
}
