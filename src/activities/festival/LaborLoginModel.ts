import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { claimState } from '../framework/rewards.ts';

interface Logins {
  /** The last day that can be claimed. */
  d: number;
  /** What was claimed, by its number. */
  hg: number[];
  rws: Record<string, AwardEntry[]>;
}
type Reply = Partial<Logins> & { ob?: AwardEntry[] };

declare global {
  interface Protocol {
    /** All days at once. */
    2199: () => Reply;
    2201: (asked: { day: number }) => Reply;
  }
}

/** Something for each day of the holidays. */
export class LaborLoginModel extends ActModelBase<Logins> {
  get getGiftDataVo() {
    const { rws = {}, hg = [], d = 0 } = this.data ?? {};
    return Object.keys(rws).map(Number).sort((a, b) => a - b)
      .map((dayTimes) => ({ dayTimes, itemData: rws[dayTimes], isGet: hg.includes(dayTimes), state: claimState(dayTimes <= d, hg.includes(dayTimes)) }));
  }

  get isShowRed(): boolean {
    return this.getGiftDataVo.some(({ dayTimes, isGet }) => !isGet && dayTimes <= this.data!.d);
  }

  override get reddotNum(): number {
    return this.isExist && !this.isClose && this.isShowRed ? 1 : 0;
  }

  async updatedatasByRece(): Promise<void> {
    ItemUtils.showAward((await this.request(2199)).ob);
  }

  async updatedatasByDay(day: number): Promise<void> {
    ItemUtils.showAward((await this.request(2201, { day })).ob);
  }
}

export const LaborLoginConf = activityConf(10044, LaborLoginModel, 'LaborLoginView');
