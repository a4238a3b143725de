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

/** What the button under an item in the bag does: `button` of its row. Without one there is no button. */
export const ItemButton = {
  /** What `effecttype` says. */
  use: 1,
  /** Leads to the place `uiid`. */
  go: 2,
  /** Fragments call the hero `herocheck`. */
  hero: 3,
  /** Fragments make the piece of equipment `herocheck`, an item as `param` says, or the hero's arm `herocheck`. */
  equipment: 4,
  item: 5,
  heroArms: 6,
} as const;
export type ItemButton = (typeof ItemButton)[keyof typeof ItemButton];

/** What using an item brings: `effecttype` of its row, with its `param`. */
export const ItemEffect = {
  /** "key,level,drop": opened with a key, from that level on. */
  boxWithKey: 1,
  /** "1,item,count|2,item,count": one of them. */
  choice: 2,
  /** So many minutes of something, which are told on the icon. */
  minutes: 6,
  /** So many minutes of gold from the campaign. */
  income: 7,
  /** A row of "drop_base". */
  box: 8,
  /** "item:count". */
  resource: 9,
  /** Comes out of the item that `param` names. */
  fromOther: 11,
  /** One more fight in the fort today. */
  fortFight: 12,
} as const;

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
