import type { ArrayCollection } from './ArrayCollection.ts';
import type { ListRow } from './ListRow.ts';
import { Group } from './Group.ts';

export interface ItemTap { item: any; itemIndex: number; itemRenderer: ListRow }

export declare class List extends Group {
  rendererClass: new () => ListRow;
  rendererSkin: string | undefined;
  source: ArrayCollection | undefined;
  /** Rows exist only in view. */
  virtual: boolean;
  selectedIndex: number;
  rowAt(index: number): ListRow | undefined;
  /** For layouts: makes the rows from `first` to `last` exist, and only those. */
  showRange(first: number, last: number): void;
}
