import type { Amount } from '../core/values/BigNumUtils.ts';

/** A hero or an enemy as it stands in a line-up. */
export interface LineUpHero {
  /** Name. */
  n?: string;
  /** Quality. */
  q?: number;
  /** Its picture. */
  ic?: string;
  /** Level. */
  lv?: number;
  /** Degree. */
  a?: number;
  /** Stars. */
  s?: number;
  /** Breaks. */
  awk?: number;
  /** Row of "skin_base": its figure. */
  md?: number;
  /** Row of "hero_base", when it is a player's hero. */
  hid?: number;
}

/** Another side's line-up, as every mode is told it. */
export interface LineUpInfo {
  /** Power. */
  s: Amount;
  /** Its head: a row of "skin_base". */
  h?: number;
  /** Without one, a picture. */
  nh?: string;
  /** Quality of the frame around it. */
  qa?: number;
  /** Its legion. */
  ln?: string;
  /** By position. */
  ws: Record<number, LineUpHero | undefined>;
}

declare global {
  interface Protocol {
    /** `ty` says what the key names: a battle of the tables, a player of some mode, ... */
    3056: (asked: { ty: number; key: string }) => LineUpInfo;
  }
}
