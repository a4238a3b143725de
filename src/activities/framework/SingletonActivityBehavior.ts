import { EventMgr } from '../../boot/EventMgr.ts';
import { App } from '../../framework/App.ts';
import { Behavior } from '../../framework/behaviors/Behavior.ts';
import type { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { ActivityEvent } from './ActivityEvent.ts';

/** Closes an activity's own window when an activity with such a window is gone, whichever it is. */
export class SingletonActivityBehavior extends Behavior {
  override onEnable(): void {
    super.onEnable();
    EventMgr.inst.on(ActivityEvent.SINGLETON_REMOVE, this.#close, this);
  }

  override onDisable(): void {
    super.onDisable();
    EventMgr.inst.remove(ActivityEvent.SINGLETON_REMOVE, this.#close, this);
  }

  #close() {
    App.ViewMgr.closeView(this.$owner as BaseUiView);
  }
}
