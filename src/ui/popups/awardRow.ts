import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { CommIcon } from '../icons/CommIcon.ts';
import type { CommIconContainer } from '../icons/CommIconContainer.ts';
import type { CommIconData } from '../icons/CommIconData.ts';

interface Look {
  isBottom?: boolean;
  gap?: number;
}

const ICON = { width: 110, height: 111, withName: 140 };

/** Fills a container with the icons of an award list, in a row. What it held goes back to the pool. */
export function showAwardRow(row: CommIconContainer, awards: readonly AwardEntry[], look: Look): void {
  showIconRow(row, awards.map(({ k, v }) => ({ itemData: ItemConfig.getData(k), count: v, isBottom: look.isBottom ?? false })), look);
}

/** The same for icons that say more than what there is and how much. */
export function showIconRow(row: CommIconContainer, icons: readonly CommIconData[], { isBottom = false, gap = 10 }: Look): void {
  row.clear();
  for (const icon of icons) row.push(CommIcon.create(icon));
  row.combineDrawCall(ICON.width, gap);
  row.size(Math.max(0, icons.length * (ICON.width + gap) - gap), isBottom ? ICON.withName : ICON.height);
}
