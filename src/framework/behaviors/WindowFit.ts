import { untracked } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { Behavior } from './Behavior.ts';

/** Fits its owner into the window: at once, as often as it comes onto the stage, and when the window changes while it is there. */
export class WindowFit extends Behavior {
  #fit: (() => void) | undefined;

  set fit(fit: () => void) {
    this.#fit = fit;
    this.#adapt();
  }

  override onEnable() {
    super.onEnable();
    EventMgr.inst.on('GAME_RESIZE', this.#adapt, this);
    this.#adapt();
  }

  override onDisable() {
    super.onDisable();
    EventMgr.inst.remove('GAME_RESIZE', this.#adapt, this);
  }

  /** An observer that brings the owner doesn't follow what this reads. */
  #adapt() {
    if (this.#fit) untracked(this.#fit);
  }
}
