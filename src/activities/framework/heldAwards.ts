import { windowsOpen } from '../../core/attention.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import type { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { HeldBack } from './HeldBack.ts';

const windows = () => windowsOpen().filter((view) => view.holds() !== 'moment');

/** Awards of draws: in their window, or by lines for whoever has opened something over the page while the draw was shown. */
class HeldAwards extends HeldBack<AwardEntry[]> {
  /** What lay there when a draw last came. */
  #below: readonly BaseUiView[] = [];

  override add(awards: AwardEntry[]): void {
    this.#below = windows();
    super.add(awards);
  }

  get isCovered(): boolean {
    const now = windows();
    return this.#below.length > 0 && this.#below.every((view) => now.includes(view)) && !this.#below.includes(now.at(-1)!);
  }
}

export function heldAwards(activity?: number): HeldBack<AwardEntry[]> {
  const held: HeldAwards = new HeldAwards((draws) => {
    const awards = draws.flat();
    if (held.isCovered) ItemUtils.showItems(ItemUtils.mergeAward2(awards));
    else ItemUtils.showAward(awards);
  }, activity);
  return held;
}
