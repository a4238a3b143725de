import type { AwardEntry } from '../../core/items/Item.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';

/** Low, middle and high grade of the gift ladder. */
export const CarnivalGiftGrade = { LG: 1, MG: 2, HG: 3 } as const;

export interface CarnivalTask {
  id: number;
  /** Its day, from 1. */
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
  /** How far it is. */
  p: number | string;
  /** 1: finished. */
  f: number;
  /** 1: claimed. */
  r: number;
}

export interface CarnivalExchange {
  id: number;
  /** How often it can be made. */
  en: number;
  cost: AwardEntry;
  /** What it gives. */
  ei: AwardEntry;
}

/** What so many points bring in each grade. */
export interface CarnivalGift {
  /** The points. */
  p: number;
  /** In the low grade. */
  lg: AwardEntry;
  /** In the middle one. */
  mg: AwardEntry;
  /** In the high one. */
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
  /** What can be exchanged. */
  es: CarnivalExchange[];
  exchangeShow: number;
  cgs: CarnivalGift[];
  ggs: { type: number; pid: number | string; ws: AwardEntry }[];
  /** The gift of each day. */
  wf: AwardEntry[];
  /** What the first of the ranking wins. */
  itemShow: number;
}

/** The record of both carnivals. */
export interface SevenivalResVo {
  /** The day of the event, from 1. */
  d?: number;
  /** Points. */
  p?: number;
  /** Points whose reward was taken. */
  pg?: number[];
  miss?: CarnivalProgress[];
  /** Rows of `miss` that have changed. */
  uml?: CarnivalProgress[];
  /** How often each exchange was made. */
  e?: Record<string, number>;
  /** 1: today's gift was taken. */
  g?: number;
  /** Grades that were bought. */
  buy?: Record<string, number | boolean>;
  /** Points whose gifts were taken, by grade. */
  gg?: Record<string, number[]>;
  /** Tasks and awards, as the server configures them. */
  cf?: CarnivalConfig;
  /** What it has brought. */
  ob?: AwardEntry[];
}
