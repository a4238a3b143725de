import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { HeldBack } from './HeldBack.ts';

/** Awards of draws: in their window, or by lines for whoever has opened something over the page while the draw was shown. */
export const heldAwards = (activity?: number): HeldBack<AwardEntry[]> => new HeldBack((draws, isCovered) => {
  const awards = draws.flat();
  if (isCovered) ItemUtils.showItems(ItemUtils.mergeAward2(awards));
  else ItemUtils.showAward(awards);
}, activity);
