/*
 * Cuts a flat list of icons into rows and draws each row in a list. A row that gets the same
 * things in the same places updates its icons where they stand; otherwise it clears them and
 * builds new ones. Either way the icons are spaced out again afterwards.
 */
import { ListRow } from '../../engine/components/ListRow.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { CommIconContainer } from '../../ui/icons/CommIconContainer.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';

export interface IconRow {
  items: readonly CommIconData[];
  itemWidth?: number;
  itemGap?: number;
  itemOffset?: number;
}

export const ROW_HEIGHT = 140;
/**
 * For rows that don't bring their own measures; those from rowsOf do.
 */
const SPACE = { itemWidth: 110, itemGap: 21.6, itemOffset: 21.6 };
const A_ROW = 5;
const BAG = { itemWidth: 110, itemGap: 21.7, itemOffset: 21.7 };

/** Icons as the bag shows them: rows of five. */
export function rowsOf(icons: readonly CommIconData[], perRow = A_ROW, space = BAG): IconRow[] {
  // Twelve icons at five a row give 5, 5 and 2; no icons give no rows.
  return Array.from({ length: Math.ceil(icons.length / perRow) }, (_, row) => (
    { items: icons.slice(row * perRow, (row + 1) * perRow), ...space }
  ));
}

/**
 * Compares the id and uid but not the count, so using up one of a stack keeps its icon. Things
 * without a uid are told apart by id alone.
 */
const isOf = ({ data }: CommIcon, { itemData, extra }: CommIconData) => data?.itemData?.id === itemData?.id && data?.extra?.uid === extra?.uid;

/** A row of icons in a list. */
export class BagItemView extends ListRow<IconRow | undefined> {
  icons: CommIconContainer | undefined;

  constructor() {
    super();
    this.height = ROW_HEIGHT;
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    // The row's own measures win, and even one that is present but undefined replaces the
    // fallback.
    const { items, itemWidth, itemGap, itemOffset } = { ...SPACE, ...data };
    this.icons ??= CommIconContainer.addContainer(this);
    const { itemArray: icons } = this.icons;
    // whoever uses one thing and taps the next one finds that where it was
    if (items.length === icons.length && items.every((item, place) => isOf(icons[place], item))) {
      icons.forEach((icon, place) => icon.updatData(items[place]));
    } else {
      this.icons.clear();
      this.icons.push(items.map((item) => CommIcon.create(item)));
    }
    this.icons.combineDrawCall(itemWidth, itemGap, itemOffset);
  }

  protected override leftStage(): void {
    super.leftStage();
    // The container stays for reuse. Having no icons, it gets new ones with the next row that has
    // any.
    this.icons?.clear();
  }
}
