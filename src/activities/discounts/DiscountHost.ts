import { EventMgr } from '../../boot/EventMgr.ts';
import { services } from '../../core/services.ts';
import type { Container } from '../../engine/display/Container.ts';
import { ActivityEvent } from '../framework/ActivityEvent.ts';
import { DiscountView } from './DiscountView.ts';

/**
 * Brings a discount event onto the screen of its system. That screen opens and closes it with itself, asks `isOpen`
 * which prices hold, and draws them anew when the event `ends`.
 */
export class DiscountHost {
  isOpen = false;
  #view: DiscountView | undefined;

  constructor(private readonly activity: number, private readonly counted: string, private readonly ends: () => void) {}

  open(group: Container): void {
    this.close();
    this.isOpen = services.activityView.getIsOpenActivity(this.activity);
    if (!this.isOpen) return;
    EventMgr.inst.on(ActivityEvent.REMOVE, this.#onRemoved, this);
    this.#view = group.addChild(new DiscountView(this.activity, this.counted));
  }

  close(): void {
    EventMgr.inst.remove(ActivityEvent.REMOVE, this.#onRemoved, this);
    this.#view?.removeSelf();
    this.#view = undefined;
    this.isOpen = false;
  }

  #onRemoved({ data }: { data?: unknown }) {
    if (data !== this.activity) return;
    this.close();
    this.ends();
  }
}
