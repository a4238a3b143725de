import { action, computed, observable } from 'mobx';
import { onReset } from '../engine/reset.ts';
import { App } from '../framework/App.ts';
import { Behavior } from '../framework/behaviors/Behavior.ts';

/** The time that the player has been logged in: what shows countdowns follows its seconds. */
export class Clock extends Behavior {
  /** Ticks from one step to the next. */
  delay = 1;
  @observable accessor _passTime = 0;
  #timer: number | undefined;

  get passTime() {
    return this._passTime;
  }

  @computed get passSecond() {
    return Math.floor(this._passTime / 1000);
  }

  /** For displays that must follow every tick. */
  referPassTimer() {
    return this.passTime;
  }

  override onStart() {
    running.clock = this;
  }

  startTick() {
    this.dispose();
    this.#timer = App.TimerMgr.doFrame(this.delay, 0, this.onTick, this);
  }

  dispose() {
    if (this.#timer === undefined) return;
    App.TimerMgr.remove(this.onTick, this);
    this.#timer = undefined;
  }

  @action onTick(elapsed: number) {
    this._passTime += elapsed;
  }
}

const running: { clock?: Clock } = {};

/** The clock that the game's root carries. */
export const clock = () => running.clock!;

onReset(() => {
  running.clock = undefined;
});
