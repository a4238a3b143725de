/*
 * Ties the window that owns it to one activity: while enabled it listens for removals on the event
 * bus, and closes its owner when the id matches.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { App } from '../../framework/App.ts';
import { Behavior } from '../../framework/behaviors/Behavior.ts';
import type { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { ActivityEvent } from './ActivityEvent.ts';

/** Closes a window when its activity is gone, and with no other. */
export class ClosesWithActivity extends Behavior {
  /**
   * Has to be set to the activity's id, as a number: the comparison is strict.
   */
  activity = 0;

  override onEnable(): void {
    super.onEnable();
    EventMgr.inst.on(ActivityEvent.REMOVE, this.#onRemoved, this);
  }

  override onDisable(): void {
    super.onDisable();
    EventMgr.inst.remove(ActivityEvent.REMOVE, this.#onRemoved, this);
  }

  #onRemoved({ data }: { data?: unknown }) {
    if (data === this.activity) App.ViewMgr.closeView(this.$owner as BaseUiView);
  }
}
