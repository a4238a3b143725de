import type { Container } from '../../engine/Container.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { CommIcon } from '../icons/CommIcon.ts';
import { CommIconContainer } from '../icons/CommIconContainer.ts';

interface Look {
  isBottom?: boolean;
  gap?: number;
}

const ICON_WIDTH = 110;

/** Fills a container with the icons of an award list, in a row. What it held goes back to the pool. */
export function showAwardRow(row: CommIconContainer, awards: readonly AwardEntry[], { isBottom, gap = 10 }: Look): void {
  row.clear();
  for (const { k, v } of awards) row.push(CommIcon.create({ itemData: ItemConfig.getData(k), count: v, isBottom }));
  row.combineDrawCall(ICON_WIDTH, gap);
}

/** A new row in an emptied group. */
export function newAwardRow(parent: Container): CommIconContainer {
  parent.removeChildren();
  return CommIconContainer.addContainer(parent);
}
