import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';

interface BoatDays {
  /** The day of the festival, from 1. */
  od: number;
  /** Days with a login. */
  ld: number[];
  /** What was claimed, by its number. */
  hg: number[];
  cfg: { d: number; r: AwardEntry[]; c: AwardEntry[] }[];
}
type Reply = Partial<BoatDays> & { ob?: AwardEntry[] };

declare global {
  interface Protocol {
    2234: (asked: { day: number }) => Reply;
    /** Makes up for a missed day. */
    2235: (asked: { day: number }) => Reply;
  }
}

export const BoatDay = { ahead: 0, claimed: 1, missed: 2, ready: 3 } as const;

/** Seven days of the boat race; who missed one can make up for it. */
export class DragonBoatLoginModel extends ActModelBase<BoatDays> {
  /** The day that the page shows, and those that the player has looked at. */
  @observable accessor day = 1;
  @observable accessor seen: readonly number[] = [1];

  get days() {
    return this.data?.cfg ?? [];
  }

  /** The last day with an award, when the festival goes on after it. */
  get today(): number {
    return Math.min(this.data?.od ?? 1, this.days.at(-1)?.d ?? 1);
  }

  stateOf(day: number): number {
    const { od = 0, ld = [], hg = [] } = this.data ?? {};
    if (day > od) return BoatDay.ahead;
    if (hg.includes(day)) return BoatDay.claimed;
    return ld.includes(day) ? BoatDay.ready : BoatDay.missed;
  }

  /** A missed day asks to be looked at, once. */
  isNews(day: number): boolean {
    return this.stateOf(day) === BoatDay.missed && !this.seen.includes(day);
  }

  override get reddotNum(): number {
    return this.isExist && this.days.some(({ d }) => this.stateOf(d) === BoatDay.ready || this.isNews(d)) ? 1 : 0;
  }

  override get isGift(): boolean {
    return this.isExist && this.days.some(({ d }) => this.stateOf(d) === BoatDay.ready);
  }

  @action setDay(day: number): void {
    this.day = day;
    this.seen = [...this.seen, day];
  }

  @action showToday(): void {
    this.day = this.today;
  }

  async getRece(day: number): Promise<void> {
    ItemUtils.showAward((await this.request(2234, { day })).ob);
  }

  async getAdd(day: number): Promise<void> {
    ItemUtils.showAward((await this.request(2235, { day })).ob);
  }
}

export const DragonBoatLoginConf = activityConf(10055, DragonBoatLoginModel, 'DragonBoatLoginView');
