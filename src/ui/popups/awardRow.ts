import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { CommIcon } from '../icons/CommIcon.ts';
import type { CommIconContainer } from '../icons/CommIconContainer.ts';

interface Look {
  isBottom?: boolean;
  gap?: number;
}

const ICON = { width: 110, height: 111, withName: 140 };

/** Fills a container with the icons of an award list, in a row. What it held goes back to the pool. */
export function showAwardRow(
  row: CommIconContainer, awards: readonly AwardEntry[], { isBottom = false, gap = 10 }: Look,
): void {
  row.clear();
  for (const { k, v } of awards) row.push(CommIcon.create({ itemData: ItemConfig.getData(k), count: v, isBottom }));
  row.combineDrawCall(ICON.width, gap);
  row.size(Math.max(0, awards.length * (ICON.width + gap) - gap), isBottom ? ICON.withName : ICON.height);
}
