import type { Amount } from '../values/BigNumUtils.ts';

/** One award: item and amount. The server sends amounts as decimal texts of any size. */
export interface AwardEntry {
  /** Item. */
  k: number;
  /** Amount. */
  v: Amount;
}

/** How much there is of an item. */
export interface ItemCount {
  id: number;
  /** Amount. */
  c: Amount;
}

/** A row that describes an item. Heroes, equipment and so on have rows of their own tables with the same names. */
export interface ItemRow {
  id: number;
  name: string;
  icon: string;
  /** From 1 up: colours the name and the frame. */
  quality: number;
  type?: number;
  /** The page of the bag that lists it. */
  category?: number;
  isshow?: number;
  sequence?: number;
  classify?: number;
  child?: number;
  button?: number;
  effecttype?: number;
  param?: string;
  herocheck?: number;
  batchusenum?: number;
  defaultnum?: number;
  desc?: string;
  get?: string;
  linked?: string;
  uiid?: number;
  buyid?: number;
  box?: string;
  buy?: string;
  preview?: number;
  condition?: number;
  /** Points and experience are earned, but nobody holds them. */
  uncounted?: number;
  /** Picture of an item whose `type` is 7. */
  item?: string;
  /** Name of an animation around its icon. */
  special?: string;
}

/** The kinds of items: `type` of an item's row. */
export const ItemType = { role: 1, hero: 2, equipment: 3, item: 100 } as const;

/** The pages of the bag: `category` of an item's row. */
export const BagPage = { Res: 1, item: 2, fragment: 3, equipment: 4 } as const;

/** What the bag lists. */
export interface BagItemVo {
  id: number;
  config: Partial<ItemRow> | undefined;
  /** Decimal text. */
  c: string;
  /** Not looked at since it came or grew. */
  fisrtRed: boolean;
  setFirstRed(flag: boolean): void;
}
