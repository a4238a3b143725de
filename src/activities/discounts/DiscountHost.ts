import { EventMgr } from '../../boot/EventMgr.ts';
import { services } from '../../core/services.ts';
import type { Container } from '../../engine/display/Container.ts';
import { ActivityEvent } from '../framework/ActivityEvent.ts';
import { user } from '../../core/user.ts';
import { DiscountView } from './DiscountView.ts';

/**
 * Brings a discount event onto the screen of its system. That screen opens and closes it with itself, asks `isOpen`
 * which prices hold, and draws them anew when the event `ends`.
 */
export class DiscountHost {
  #view: DiscountView | undefined;

  constructor(private readonly activity: number, private readonly counted: string, private readonly ends: () => void) {}

  /** Its prices hold. */
  get isOpen(): boolean {
    return this.#view !== undefined && !user.activity.models[this.activity]?.isClose;
  }

  /** Boxes that were earned can be opened as long as the event is listed. */
  open(group: Container): void {
    this.close();
    if (!services.activityView.getIsOpenActivity(this.activity)) return;
    EventMgr.inst.on(ActivityEvent.CLOSE, this.#onClosed, this);
    EventMgr.inst.on(ActivityEvent.REMOVE, this.#onRemoved, this);
    this.#view = group.addChild(new DiscountView(this.activity, this.counted));
  }

  close(): void {
    EventMgr.inst.remove(ActivityEvent.CLOSE, this.#onClosed, this);
    EventMgr.inst.remove(ActivityEvent.REMOVE, this.#onRemoved, this);
    this.#view?.removeSelf();
    this.#view = undefined;
  }

  #onClosed({ data }: { data?: unknown }) {
    if (data === this.activity) this.ends();
  }

  #onRemoved({ data }: { data?: unknown }) {
    if (data !== this.activity) return;
    this.close();
    this.ends();
  }
}
