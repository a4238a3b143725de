import type { AwardEntry } from '../../core/items/Item.ts';
import { openView } from '../../core/views.ts';

/** In place of an item's id while nothing is chosen. */
const NONE = -1;

/** A place in a pack that the player fills with one of several things. */
export interface PackBox {
  showItem: AwardEntry;
  selfItems: readonly AwardEntry[];
  clickCallBack(): unknown;
}

/** A pack whose contents the player partly chooses. */
export interface ChosenPack {
  id: number;
  /** A `PackKind`. */
  bt: number;
  name: string;
  fixItem: readonly AwardEntry[];
  /** An item and its count as "1:500", or the id of a product. */
  cost?: number | string;
  hasCount: number;
  maxCount: number;
  showDataVos: readonly PackBox[];
  hasChoosen: boolean;
  /** Takes what is free or costs an item. */
  costCallBack(): unknown;
}

export const isChosen = ({ showItem }: PackBox): boolean => showItem.k !== NONE;

/**
 * The boxes of a pack, which are numbered from 1. `placeOf` tells which of its things is in a box: 0 is the first, nothing
 * none. `choose` hears of a tap: there 1 is the first.
 */
export const boxesOf = (
  count: number, things: Readonly<Record<number, readonly AwardEntry[]>>,
  placeOf: (box: number) => number | undefined, choose: (box: number, position: number) => unknown,
): PackBox[] => Array.from({ length: count }, (_, i) => {
  const box = i + 1;
  const selfItems = things[box] ?? [];
  const okCallBack = (position: number) => choose(box, position);
  return {
    showItem: selfItems[placeOf(box) ?? NONE] ?? { k: NONE, v: 1 }, selfItems,
    clickCallBack: () => openView('BuildPlanChooseView', { selfItems, okCallBack }),
  };
});
