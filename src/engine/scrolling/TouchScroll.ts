import { frameSteps } from '../animation/frameSteps.ts';
import { now } from '../loop.ts';
import { onReset } from '../reset.ts';
import { ScrollAnimation } from './ScrollAnimation.ts';
import { ease } from '../animation/tweens.ts';

const SAMPLE_MS = 10;
const RETURN_MS = 300;

const started = new Set<TouchScroll>();

/** Who owns a `TouchScroll` may send a throw elsewhere. */
export const throwTarget = Symbol('throwTarget');
export interface Thrower {
  [throwTarget]?(scroll: TouchScroll, from: number, to: number): number;
}

/**
 * How one axis of a scroller follows the finger and flies on, from 0 to the maximum. Beyond the ends
 * it follows at half speed, and returns.
 */
export class TouchScroll {
  /** Speeds that are kept while the finger moves, and what each counts for, oldest first. */
  static readonly MAX_VELOCITY_COUNT = 4;
  static readonly VELOCITY_WEIGHTS = [1, 1.33, 1.66, 2];
  static readonly CURRENT_VELOCITY_WEIGHT = 2.33;
  /** Pixels a millisecond below which nothing flies. */
  static readonly MINIMUM_VELOCITY = 0.02;
  /** What is left of the speed after a millisecond, and beyond the ends. */
  static readonly FRICTION = 0.998;
  static readonly EXTRA_FRICTION = 0.95;
  static readonly FRICTION_LOG = Math.log(0.998);
  static readonly easeOut = ease.cubicOut;

  bounces = true;
  /** Scales how far a throw goes; 0 throws nothing. */
  throwSpeed = 1;
  protected readonly animation: ScrollAnimation;
  readonly #updated: (position: number) => void;
  readonly #ended: () => void;
  readonly #owner: unknown;
  #speeds: number[] = [];
  #speed = 0;
  /** Where the finger is, where it was at the last update and at the last sample. */
  #touch = 0;
  #followed = 0;
  #sampled = 0;
  #sampleTime = 0;
  #position = 0;
  #maximum = 0;

  constructor(updated: (position: number) => void, ended: () => void, owner?: unknown) {
    this.#updated = updated;
    this.#ended = ended;
    this.#owner = owner;
    this.animation = new ScrollAnimation(({ value }) => this.#show(value));
    this.animation.ease = TouchScroll.easeOut;
    this.animation.endFunction = () => this.#settle();
  }

  /** Whether it follows a finger. */
  isStarted(): boolean {
    return started.has(this);
  }

  /** Whether it flies or returns. */
  isPlaying(): boolean {
    return this.animation.isPlaying;
  }

  /** How far it still flies. */
  get wayLeft(): number {
    return this.isPlaying() ? Math.abs(this.animation.to - this.#position) : 0;
  }

  start(touch: number): void {
    this.animation.stop();
    this.#speeds = [];
    this.#speed = 0;
    this.#touch = this.#followed = this.#sampled = touch;
    this.#sampleTime = now();
    started.add(this);
  }

  /** Whether a position lies between the ends. */
  covers(position: number, maximum: number): boolean {
    return position >= 0 && position <= maximum;
  }

  /** The finger has moved: the content follows from where it is now. */
  update(touch: number, maximum: number, current: number): void {
    this.#maximum = Math.max(0, maximum);
    this.#touch = touch;
    const way = this.#followed - touch;
    this.#followed = touch;
    let position = current + way;
    if (position < 0 || position > this.#maximum) position = this.bounces ? position - way / 2 : this.#clamp(position);
    this.#show(position);
  }

  /** Every frame: measures how fast the finger is. */
  onTick(time: number): void {
    const passed = time - this.#sampleTime;
    if (passed <= SAMPLE_MS) return;
    this.#speed = (this.#touch - this.#sampled) / passed;
    this.#speeds = [...this.#speeds, this.#speed].slice(-TouchScroll.MAX_VELOCITY_COUNT);
    this.#sampled = this.#touch;
    this.#sampleTime = time;
  }

  /** The finger was lifted: the content flies on, returns or rests. */
  finish(current: number, maximum: number): void {
    started.delete(this);
    this.#position = current;
    this.#maximum = Math.max(0, maximum);
    const { to, ms } = this.#fly(current);
    const target = ms ? this.askOwner(current, to) : current;
    if (ms && target !== current) this.throwTo(this.bounces ? target : this.#clamp(target), ms);
    else this.#settle();
  }

  throwTo(position: number, duration = 500): void {
    Object.assign(this.animation, { from: this.#position, to: position, duration });
    this.animation.play();
  }

  /** Ends all movement where it is. */
  stop(): void {
    started.delete(this);
    this.animation.stop();
  }

  /** How far the content would fly, and how long. */
  #fly(from: number) {
    const { CURRENT_VELOCITY_WEIGHT: latest, VELOCITY_WEIGHTS, MINIMUM_VELOCITY: slowest, FRICTION_LOG } = TouchScroll;
    let weights = latest;
    let sum = this.#speed * latest;
    this.#speeds.forEach((speed, i) => {
      sum += speed * VELOCITY_WEIGHTS[i];
      weights += VELOCITY_WEIGHTS[i];
    });
    const speed = sum / weights;
    const fastness = Math.abs(speed);
    if (fastness <= slowest || !this.throwSpeed) return { to: from, ms: 0 };
    const way = ((slowest - fastness) / FRICTION_LOG) * 2 * this.throwSpeed;
    const to = from - Math.sign(speed) * way;
    if (to >= 0 && to <= this.#maximum) return { to, ms: Math.log(slowest / fastness) / FRICTION_LOG };
    return this.#flyBeyond(from, speed);
  }

  /** Millisecond by millisecond, since beyond the ends the speed is soon gone. */
  #flyBeyond(from: number, speed: number) {
    const { MINIMUM_VELOCITY, FRICTION, EXTRA_FRICTION } = TouchScroll;
    let to = from;
    let ms = 0;
    for (let left = speed; Math.abs(left) > MINIMUM_VELOCITY; ms++) {
      to -= left;
      left *= to < 0 || to > this.#maximum ? FRICTION * EXTRA_FRICTION : FRICTION;
    }
    return { to, ms };
  }

  /** Where a throw goes: whoever owns the scroller may send it elsewhere. */
  protected askOwner(from: number, to: number): number {
    return (this.#owner as Thrower | undefined)?.[throwTarget]?.(this, from, to) ?? to;
  }

  /** At the end of a movement: back from beyond the ends, or at rest. */
  #settle() {
    const inside = this.#clamp(this.#position);
    if (inside === this.#position) this.#ended.call(this.#owner);
    else this.throwTo(inside, RETURN_MS);
  }

  #show(position: number) {
    this.#position = position;
    this.#updated.call(this.#owner, position);
  }

  #clamp(position: number) {
    return Math.min(Math.max(0, position), this.#maximum);
  }
}

frameSteps.scroll = (time) => {
  for (const scroll of started) scroll.onTick(time);
  return started.size > 0;
};

onReset(() => started.clear());
