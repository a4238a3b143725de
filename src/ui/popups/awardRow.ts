import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { CommIcon } from '../icons/CommIcon.ts';
import type { CommIconContainer } from '../icons/CommIconContainer.ts';
import type { CommIconData } from '../icons/CommIconData.ts';

interface Look {
  isBottom?: boolean;
  gap?: number;
}

const LARGEST = 1.4;
const ICON = { width: 110, height: 111, withName: 140 };

/** Fills a container with the icons of an award list, in a row. What it held goes back to the pool. */
export function showAwardRow(row: CommIconContainer, awards: readonly AwardEntry[], look: Look): void {
  showIconRow(row, awards.map(({ k, v }) => ({ itemData: ItemConfig.getData(k), count: v, isBottom: look.isBottom ?? false })), look);
}

/** The same in a pop-up that is about them: a few are larger. Answers how high they are, with their names. */
export function showLargeRow(row: CommIconContainer, awards: readonly AwardEntry[], width: number): number {
  showAwardRow(row, awards, { isBottom: true });
  const scale = Math.max(1, Math.min(LARGEST, width / row.width));
  Object.assign(row, { scaleX: scale, scaleY: scale });
  return ICON.withName * scale;
}

/** The same for icons that say more than what there is and how much. */
export function showIconRow(row: CommIconContainer, icons: readonly CommIconData[], { isBottom = false, gap = 10 }: Look): void {
  row.clear();
  for (const icon of icons) row.push(CommIcon.create(icon));
  row.combineDrawCall(ICON.width, gap);
  row.size(Math.max(0, icons.length * (ICON.width + gap) - gap), isBottom ? ICON.withName : ICON.height);
}
