import { getDependencyTree } from 'mobx';
import { follow, react, REDRAW_MS as delay } from '../../engine/state.ts';
import { Behavior } from './Behavior.ts';
import { singleton } from '../singleton.ts';
import { TimerManager } from '../timing/TimerManager.ts';

type Stop = () => void;
interface Reaction {
  expression: () => any;
  effect: (value: any) => void;
}
/** What a view's class says of itself: its observer methods, and methods that hear of a value. */
interface Observing {
  __update__?: string[];
  __reaction?: Record<string, () => any>;
}

/**
 * Runs a view's observer methods while it is on the stage, and again whenever what they read has
 * changed. One more starts at each tick, so that a large view doesn't draw all of itself at once.
 */
export class ObserverBehavior extends Behavior {
  disposers: Stop[] = [];
  _delay_update_timer = 0;
  readonly _reactions: Reaction[] = [];
  #waiting: string[] = [];

  /** Calls `effect` with each new value of `expression`, whenever the owner is on the stage. */
  reaction<T>(expression: () => T, effect: (value: T) => void) {
    this.#react({ expression, effect });
    this._reactions.push({ expression, effect });
  }

  push(procedure: () => void, name: string) {
    this.#keep(() => follow(procedure, { name, delay }));
  }

  getDependencyTree() {
    return this.disposers.map((stop) => getDependencyTree(stop));
  }

  override onEnable() {
    super.onEnable();
    const owner = this.$owner as unknown as Record<string, (value?: unknown) => void>;
    const { __update__: names = [], __reaction = {} } = owner.constructor as unknown as Observing;
    this.disposers = [];
    for (const reaction of this._reactions) this.#react(reaction);
    for (const [name, expression] of Object.entries(__reaction)) {
      this.#react({ expression, effect: (value) => owner[name](value) });
    }
    if (!names.length || !this.isEnabled) return;
    this.#waiting = [...names];
    this._delay_update_timer = singleton(TimerManager).doFrame(1, names.length, () => this.#startNext(), this)!;
  }

  /** For what must not build itself before the player's eyes: all that hasn't started yet does so now. */
  startAll() {
    while (this.#waiting.length) this.#startNext();
  }

  #startNext() {
    const owner = this.$owner as unknown as Record<string, () => void>;
    const name = this.#waiting.shift();
    if (name) this.push(() => owner[name](), name);
  }

  override onDisable() {
    super.onDisable();
    singleton(TimerManager).removeByHandler(this._delay_update_timer);
    this._delay_update_timer = 0;
    this.#waiting = [];
    for (const stop of this.disposers) stop();
    this.disposers = [];
  }

  override onDestroy() {
    this._reactions.length = 0;
  }

  #react({ expression, effect }: Reaction) {
    if (this.isEnabled) this.#keep(() => react(expression, effect, { delay }));
  }

  /** What takes its owner off the stage while it first runs, such as a window that closes itself, ends with that. */
  #keep(start: () => Stop) {
    const { disposers } = this;
    const stop = start();
    if (disposers === this.disposers) disposers.push(stop);
    else stop();
  }
}
