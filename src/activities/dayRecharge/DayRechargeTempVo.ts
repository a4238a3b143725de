import type { AwardEntry } from '../../core/items/Item.ts';
import { mapUpdate } from '../../core/merge.ts';

/** How many days the activity looks at. */
export const DayRchargeDefine = { CurdayTime: 7 } as const;

export interface DayRechargeConfig {
  d?: number | null;
  m?: number | string | null;
  h?: string | null;
  dr?: Record<string, AwardEntry[]>;
  fr?: AwardEntry[];
}

const copy = (awards: readonly AwardEntry[] = []) => awards.map(({ k, v }) => ({ k, v }));

/** What the daily recharge brings: an award for each day that reaches the amount, and one in the end. */
export class DayRechargeTempVo {
  d?: number;
  /** The amount, perhaps as a text. */
  m?: number | string;
  /** Picture of the hero that can be won. */
  h?: string;
  dr?: Map<number, AwardEntry[]>;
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
