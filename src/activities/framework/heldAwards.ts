import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { HeldBack } from './HeldBack.ts';

/** Awards of draws: in their window, or by lines for whoever has turned to something else. */
export const heldAwards = (show = (awards: AwardEntry[]) => ItemUtils.showDrawn(awards)): HeldBack<AwardEntry[]> => new HeldBack((draws, isHere) => {
  if (isHere) show(draws.flat());
  else tell(draws);
});

/** The same where players go on at once: by lines. */
export const heldFinds = (): HeldBack<AwardEntry[]> => new HeldBack(tell);

function tell(draws: AwardEntry[][]) {
  ItemUtils.showItems(ItemUtils.mergeAward2(draws.flat()));
}
