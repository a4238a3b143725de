import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import type { Container } from '../../engine/display/Container.ts';
import { react } from '../../engine/state.ts';
import { DiscountView } from './DiscountView.ts';

/**
 * Brings a discount event onto the screen of its system. That screen opens and closes it with itself, asks `isOpen`
 * which prices hold, and draws them anew when `changed` tells that the event has begun or ended meanwhile.
 */
export class DiscountHost {
  #view: DiscountView | undefined;
  #stop: (() => void) | undefined;

  constructor(private readonly activity: number, private readonly counted: string, private readonly changed: () => void) {}

  /** Its prices hold. */
  get isOpen(): boolean {
    return this.#view !== undefined && !this.#isClose();
  }

  /** Boxes that were earned can be opened as long as the event is listed. */
  open(group: Container): void {
    this.close();
    const isListed = () => services.activityView.getIsOpenActivity(this.activity);
    this.#stop = react(() => (isListed() ? Number(this.#isClose()) : undefined), (state) => {
      if (state === undefined) this.#remove();
      else this.#view ??= group.addChild(new DiscountView(this.activity, this.counted));
      // the screen that opens it draws its prices by itself
      if (this.#stop) this.changed();
    });
  }

  close(): void {
    this.#stop?.();
    this.#stop = undefined;
    this.#remove();
  }

  #isClose() {
    return Boolean(user.activity.models[this.activity]?.isClose);
  }

  #remove() {
    this.#view?.removeSelf();
    this.#view = undefined;
  }
}
