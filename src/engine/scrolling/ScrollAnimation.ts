import { frameSteps } from '../animation/frameSteps.ts';
import { now } from '../loop.ts';
import { onReset } from '../reset.ts';
import type { Ease } from '../animation/tweens.ts';

type Update = (animation: ScrollAnimation) => void;

const playing = new Set<ScrollAnimation>();

/** The component library's own moving value; it runs in the replaceable animation step. */
export class ScrollAnimation {
  from = 0;
  to = 0;
  /** Milliseconds. */
  duration = 500;
  ease: Ease | undefined;
  /** Called when the value has arrived, not after `stop`. */
  endFunction: (() => void) | undefined;
  #value = 0;
  #start = 0;

  constructor(private readonly update: Update) {}

  get value() {
    return this.#value;
  }

  get isPlaying() {
    return playing.has(this);
  }

  play() {
    this.#start = now();
    this.#value = this.from;
    playing.add(this);
  }

  stop() {
    playing.delete(this);
  }

  /** For the frame: moves on to `time`. */
  advance(time: number) {
    const passed = this.duration > 0 ? Math.min(1, Math.max(0, time - this.#start) / this.duration) : 1;
    const share = this.ease?.(passed) ?? passed;
    this.#value = passed === 1 ? this.to : this.from + (this.to - this.from) * share;
    if (passed === 1) this.stop();
    this.update(this);
    if (passed === 1 && !this.isPlaying) this.endFunction?.();
  }
}

frameSteps.animations = (time) => {
  const moved = playing.size > 0;
  for (const animation of [...playing]) {
    // an earlier one's update may have stopped it
    if (!animation.isPlaying) continue;
    try {
      animation.advance(time);
    } catch (error) {
      console.error(error);
    }
  }
  return moved;
};

onReset(() => playing.clear());
