import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import type { ActModelBase } from '../framework/ActModelBase.ts';

export const LoginRewardConst = { loginNum: 7 } as const;

/** What the server tells of an activity that gives something for each day of logging in. */
export interface LoginRecord {
  /** The player's day in this round, from 1 on; it may go beyond the last award. */
  d: number;
  /** The days that are claimed. */
  ag: number[];
  /** The awards of each day. Its first one is shown. */
  rws: Record<number, AwardEntry[]>;
}

/** One day as a screen shows it. */
export interface DayRow {
  dayTimes: number;
  itemData: AwardEntry;
  isGet: boolean;
}

export const DAYS = Array.from({ length: LoginRewardConst.loginNum }, (_, index) => index + 1);

/** A day that was missed can be claimed as long as the activity runs. */
export const hasUnclaimed = ({ d, ag }: LoginRecord) => DAYS.some((day) => day <= d && !ag.includes(day));

export function dayRows({ data }: ActModelBase<LoginRecord>): DayRow[] {
  return Object.entries(data?.rws ?? {}).map(([day, [itemData]]) => (
    { dayTimes: Number(day), itemData, isGet: data!.ag.includes(Number(day)) }
  ));
}

export function stateOf({ dayTimes, isGet }: DayRow, today: number): number {
  if (isGet) return RewardState.HASGET;
  return dayTimes <= today ? RewardState.NOTGET : RewardState.NOTATTAIN;
}
