import { frameSteps } from './frameSteps.ts';
import { now } from '../loop.ts';
import { onReset } from '../reset.ts';

export type Ease = (t: number) => number;

const OVERSHOOT = 1.70158;
const backIn: Ease = (t) => t * t * ((OVERSHOOT + 1) * t - OVERSHOOT);
const bounceOut: Ease = (t) => {
  const arc = (start: number, floor: number) => 7.5625 * (t - start / 2.75) ** 2 + floor;
  if (t < 1 / 2.75) return arc(0, 0);
  if (t < 2 / 2.75) return arc(1.5, 0.75);
  if (t < 2.5 / 2.75) return arc(2.25, 0.9375);
  return arc(2.625, 0.984375);
};

/** How a movement runs over its time, from 0 to 1. */
export const ease = {
  linear: (t) => t,
  quadOut: (t) => 1 - (1 - t) ** 2,
  cubicOut: (t) => 1 + (t - 1) ** 3,
  quintOut: (t) => 1 + (t - 1) ** 5,
  sineIn: (t) => 1 - Math.cos((t * Math.PI) / 2),
  sineOut: (t) => Math.sin((t * Math.PI) / 2),
  backIn,
  backOut: (t) => 1 - backIn(1 - t),
  bounceOut,
  bounceInOut: (t) => (t < 0.5 ? (1 - bounceOut(1 - 2 * t)) / 2 : (1 + bounceOut(2 * t - 1)) / 2),
} satisfies Record<string, Ease>;

export interface TweenOptions<T> {
  loop?: boolean;
  times?: number;
  /** Called after every change. */
  onStep?: (this: any, target: T) => void;
  owner?: unknown;
}

type Props<T> = Partial<Record<keyof T, any>>;
type Callback = (this: any, ...args: any[]) => unknown;

/** One link of a chain. `begin` runs once, when its turn comes; `move` with 0 to 1 while its time runs. */
interface Step {
  ms: number;
  begin?(): void;
  move?(progress: number): void;
}

/** The first step of a new chain covers no more than this, however slow the view was that started it. */
const FIRST_STEP_MS = 1000 / 60;
/** Frame times are sums of fractions: what is this close to its end has reached it. */
const TOLERANCE_MS = 1e-6;

let chains: Tween<any>[] = [];

/** Steps that move an object's properties, one after the other. */
export class Tween<T extends object = any> {
  stopped = false;
  /** What the object's scale comes to. */
  scaleY: number | undefined;
  #steps: Step[] = [];
  #at = 0;
  #spent = 0;
  #begun = false;
  #fresh = true;
  #last = now();
  #roundsLeft: number;
  /** What the first round found: every round begins from it. */
  #found = new Map<string, unknown>();
  /** The chain's own angle: an object's `rotation` reads -90 where a movement has reached 270. */
  #angle: { own: number; read: number } | undefined;

  constructor(readonly target: T, private readonly options: TweenOptions<T>) {
    this.#roundsLeft = options.loop ? Infinity : (options.times ?? 1);
  }

  /** Sets properties at once when its turn comes. */
  set(props: Props<T>) {
    this.#note(props);
    return this.#add({ ms: 0, begin: () => this.#write(props) });
  }

  /** Moves properties from what they are then to the given values. */
  to(props: Props<T>, ms: number, ease: Ease = (t) => t) {
    const from: Record<string, number> = {};
    const keys = Object.keys(props) as (keyof T & string)[];
    this.#note(props);
    return this.#add({
      ms,
      begin: () => keys.forEach((key) => (from[key] = Number(this.#read(key)) || 0)),
      move: (progress) => {
        const k = ease(progress);
        for (const key of keys) this.#put(key, progress === 1 ? props[key] : from[key] + (props[key] - from[key]) * k);
        this.#tell();
      },
    });
  }

  wait(ms: number) {
    return this.#add({ ms });
  }

  call(fn: Callback, owner?: unknown, ...args: unknown[]) {
    return this.#add({ ms: 0, begin: () => void fn.apply(owner, args) });
  }

  /** Moves the chain on to `time`. Answers whether it goes on after that. */
  advance(time: number) {
    let left = Math.max(0, time - this.#last);
    this.#last = Math.max(time, this.#last);
    if (this.#fresh) left = Math.min(left, FIRST_STEP_MS);
    if (left > 0) this.#fresh = false;
    let restarted = false;
    while (!this.stopped) {
      const step = this.#steps[this.#at];
      if (step) {
        left = this.#run(step, left);
        if (left < 0) return true;
      } else {
        if (this.#roundsLeft <= 1) return false;
        // however long the frame was
        if (restarted) return true;
        restarted = true;
        this.#roundsLeft--;
        this.#restart();
      }
    }
    return false;
  }

  /** Answers the time that is left for the next step, below 0 when this one goes on. */
  #run(step: Step, left: number) {
    if (!this.#begun) {
      this.#begun = true;
      step.begin?.();
      if (this.stopped) return 0;
    }
    this.#spent += left;
    const rest = this.#spent - step.ms;
    if (rest < -TOLERANCE_MS) {
      if (left > 0) step.move?.(this.#spent / step.ms);
      return -1;
    }
    // first: a last movement that throws is not tried again
    this.#next(this.#at + 1);
    step.move?.(1);
    return Math.max(0, rest);
  }

  #next(index: number) {
    this.#at = index;
    this.#spent = 0;
    this.#begun = false;
  }

  #restart() {
    this.#next(0);
    if (this.#found.size) this.#write(Object.fromEntries(this.#found) as Props<T>);
  }

  #read(key: keyof T & string) {
    let value: unknown = this.target[key];
    if (key === 'rotation' && this.#angle?.read === value) value = this.#angle!.own;
    if (!this.#found.has(key)) this.#found.set(key, value);
    return value;
  }

  #write(props: Props<T>) {
    for (const key of Object.keys(props) as (keyof T & string)[]) this.#put(key, props[key]);
    this.#tell();
  }

  #put(key: keyof T & string, value: any) {
    if (!this.#found.has(key)) this.#read(key);
    this.target[key] = value;
    if (key === 'rotation') this.#angle = { own: value, read: this.target[key] as number };
  }

  #tell() {
    this.options.onStep?.call(this.options.owner, this.target);
  }

  #note(props: { scaleY?: number }) {
    if (props.scaleY !== undefined) this.scaleY = props.scaleY;
  }

  #add(step: Step) {
    this.#steps.push(step);
    return this;
  }
}

/**
 * Starts a chain of steps on an object. Chains run side by side, on the stage and off it;
 * a new one replaces nothing: call `stopTweens` first.
 */
export function tween<T extends object>(target: T, options: TweenOptions<T> = {}): Tween<T> {
  const chain = new Tween(target, options);
  chains.push(chain);
  return chain;
}

/** Drops every chain of the object and leaves it as it stands. */
export function stopTweens(target: object) {
  for (const chain of chains) if (chain.target === target) chain.stopped = true;
}

/** Where its tweens take the object's scale. */
export function scaleAhead(target: object): number | undefined {
  return chains.findLast((chain) => chain.target === target && !chain.stopped && chain.scaleY !== undefined)?.scaleY;
}

frameSteps.tweens = (time) => {
  let i = 0;
  // chains that a `call` started begin in the same frame, and those that they start in the next
  for (let round = 0; round < 2; round++) {
    for (const end = chains.length; i < end; i++) {
      const chain = chains[i];
      try {
        if (!chain.stopped && !chain.advance(time)) chain.stopped = true;
      } catch (error) {
        console.error(error);
      }
    }
  }
  if (chains.some((chain) => chain.stopped)) chains = chains.filter((chain) => !chain.stopped);
};

onReset(() => {
  chains = [];
});
