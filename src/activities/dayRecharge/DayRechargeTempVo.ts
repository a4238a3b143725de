import type { AwardEntry } from '../../core/items/Item.ts';
import { mapUpdate } from '../../core/merge.ts';

/** How many days the activity looks at. */
export const DayRchargeDefine = { CurdayTime: 7 } as const;

export interface DayRechargeConfig {
  /** How many days the last award needs. */
  d?: number | null;
  /** The amount for each day. */
  m?: number | string | null;
  /** Picture of the hero that can be won. */
  h?: string | null;
  /** Awards by day. */
  dr?: Record<string, AwardEntry[]>;
  /** The last award. */
  fr?: AwardEntry[];
}

const copy = (awards: readonly AwardEntry[] = []) => awards.map(({ k, v }) => ({ k, v }));

/** What the daily recharge brings: an award for each day that reaches the amount, and one in the end. */
export class DayRechargeTempVo {
  /** How many days the last award needs. */
  d?: number;
  /** The amount, perhaps as a text. */
  m?: number | string;
  /** Picture of the hero that can be won. */
  h?: string;
  /** Awards by day. */
  dr?: Map<number, AwardEntry[]>;
  /** The last award. */
  fr?: AwardEntry[];

  constructor(source?: DayRechargeConfig) {
    if (!source) return;
    this.d = source.d ?? undefined;
    this.m = source.m ?? undefined;
    this.h = source.h ?? undefined;
    this.dr = new Map([...mapUpdate(new Map<number, AwardEntry[]>(), source.dr)].map(([day, awards]) => [day, copy(awards)]));
    this.fr = copy(source.fr);
  }
}
