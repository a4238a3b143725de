import { now } from '../../engine/loop.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { Label } from '../../engine/text/Label.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { App } from '../../framework/App.ts';

const SECOND = 1000;

/** A label that counts down: 01:02:05, or any other way of `DateUtils.formatByType` that takes a duration. */
export class Countdown extends Label {
  format = 1;
  #end = 0;
  #done: (() => void) | undefined;

  /** Ends at zero, and calls back then if it still shows. */
  start(ms: number, done?: () => void): void {
    this.#end = now() + ms;
    this.#done = done;
    this.#run();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#run();
  }

  protected override leftStage(): void {
    super.leftStage();
    App.TimerMgr.remove(this.#draw, this);
  }

  #run() {
    App.TimerMgr.remove(this.#draw, this);
    if (this.#end) this.#draw();
  }

  #draw() {
    const left = Math.max(0, this.#end - now());
    this.text = DateUtils.formatByType(left, this.format);
    if (!this.stage) return;
    if (left) {
      // it hasn't begun with a frame, and the next second doesn't either
      App.TimerMgr.doTimer(left % SECOND || SECOND, 1, this.#draw, this);
      return;
    }
    this.#end = 0;
    this.#done?.();
  }
}

registerSkinClass('Countdown', Countdown);
