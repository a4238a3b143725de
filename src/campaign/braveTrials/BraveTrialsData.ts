import { action, computed, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { updateObject } from '../../core/merge.ts';
import { wallTime } from '../../engine/loop.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';

/** The record of the trials as the server sends it. */
export interface BraveTrialDataRes {
  /** The highest barrier passed; 0: none. */
  o: number;
  /** Fatigue. */
  f: number;
  /** Income that waits. */
  bo: AwardEntry[];
  /** Seconds after which no more income gathers. */
  mt: number;
  /** Seconds since it was collected last. */
  t: number;
  /** Free quick incomes that are left today. */
  qf: number;
  /** Quick incomes that can still be bought today. */
  qb: number;
}

const SECOND = 1000;

export class BraveTrialsData implements BraveTrialDataRes {
  @observable accessor o = 0;
  @observable accessor f = 0;
  @observable accessor bo: AwardEntry[] = [];
  mt = 0;
  @observable accessor t = 0;
  @observable accessor qf = 0;
  @observable accessor qb = 0;
  /** When the last period of income began, by the device's clock. */
  latelyTime = 0;

  /** The barrier that is fought next. */
  get nextLv(): number {
    return this.o + 1;
  }

  @computed get isStop(): boolean {
    const { mt, t } = this;
    return mt !== 0 && t >= mt;
  }

  @computed get isFreeCount(): boolean {
    return this.qf > 0 && this.o >= Number(BraveTrialsConfig.getInit().quickOpen);
  }

  /** Whether a period of income has ended. Answers so once for each; whoever follows it is asked again as time passes. */
  get isUpdateProfit(): boolean {
    void this.t;
    const now = wallTime();
    const isDue = this.o > 0 && now - this.latelyTime > BraveTrialsConfig.updateProfitTime;
    if (isDue) this.latelyTime = now;
    return isDue;
  }

  /** Takes over what a reply or a push tells. */
  @action updateData(record: Partial<BraveTrialDataRes>): void {
    updateObject(this, record);
    const { t } = record;
    if (t === undefined || !(t >= 0)) return;
    this.latelyTime = wallTime() - (t % (BraveTrialsConfig.updateProfitTime / SECOND)) * SECOND;
  }

  /** Idle time goes on between replies, up to its end. */
  @action updateTime(seconds: number): void {
    if (this.o > 0 && this.t < this.mt) this.t = Math.min(this.mt, this.t + seconds);
  }
}
