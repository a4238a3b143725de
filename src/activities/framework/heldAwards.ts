import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { HeldBack } from './HeldBack.ts';

/** Awards of draws: in their window, or by lines where players go on at once, and for whoever has turned to something else. */
export const heldAwards = (show: 'showDrawn' | 'showItems' = 'showDrawn'): HeldBack<AwardEntry[]> => new HeldBack((draws, isHere) => {
  const awards = draws.flat();
  if (isHere) ItemUtils[show](awards);
  else ItemUtils.showItems(ItemUtils.mergeAward2(awards));
});
