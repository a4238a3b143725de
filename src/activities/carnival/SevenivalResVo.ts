import type { AwardEntry } from '../../core/items/Item.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';

/** Low, middle and high grade of the gift ladder. */
export const CarnivalGiftGrade = { LG: 1, MG: 2, HG: 3 } as const;

export interface CarnivalTask {
  id: number;
  d: number;
  /** The page of that day. */
  tt: number;
  desc: string;
  value: number | string;
  /** Points that it brings. */
  p: number;
  /** What it brings. */
  rw: AwardEntry[];
  /** Where it is done. */
  lk?: number;
}

export interface CarnivalProgress {
  id: number;
  p: number | string;
  /** Finished, and received. */
  f: number;
  r: number;
}

export interface CarnivalExchange {
  id: number;
  en: number;
  cost: AwardEntry;
  ei: AwardEntry;
}

/** What so many points bring in each grade. */
export interface CarnivalGift {
  p: number;
  lg: AwardEntry;
  mg: AwardEntry;
  hg: AwardEntry;
}

interface CarnivalConfig {
  rule: string;
  /** Pages by day, as their ids and names. */
  tn: Record<string, KeyValue<string>[]>;
  tms: Record<string, CarnivalTask[]>;
  /** Awards by points; where `box` has a picture, a box holds them. */
  prs: Record<string, AwardEntry[]>;
  box: (string | undefined)[];
  es: CarnivalExchange[];
  exchangeShow: number;
  cgs: CarnivalGift[];
  ggs: { type: number; pid: number | string; ws: AwardEntry }[];
  wf: AwardEntry[];
  /** What the first of the ranking wins. */
  itemShow: number;
}

/** The record of both carnivals. */
export interface SevenivalResVo {
  d?: number;
  p?: number;
  /** Points whose reward was taken. */
  pg?: number[];
  miss?: CarnivalProgress[];
  /** Rows of `miss` that have changed. */
  uml?: CarnivalProgress[];
  e?: Record<string, number>;
  /** 1: today's gift was taken. */
  g?: number;
  /** Grades that were bought, and the points whose gifts were taken in each. */
  buy?: Record<string, number | boolean>;
  gg?: Record<string, number[]>;
  cf?: CarnivalConfig;
  /** What it has brought. */
  ob?: AwardEntry[];
}
