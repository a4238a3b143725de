import { singleton } from '../../framework/singleton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { awardsAt } from '../framework/rewards.ts';
import type { DailyPreferentialModel, DiscountPack } from './DailyPreferentialModel.ts';
import type { PackEntry } from './RenewedPacksModel.ts';

export class DailyPreferentialViewModel extends ActViewModelBase<DailyPreferentialModel> {
  static getInst(): DailyPreferentialViewModel {
    return singleton(DailyPreferentialViewModel);
  }

  constructor() {
    super(10012);
  }

  /** What can be had comes first. */
  get waresDatas(): (DiscountPack & PackEntry)[] {
    const { pt = [], hg = {} } = this.getModel().data ?? {};
    return pt.map((pack) => {
      const buyCount = hg[pack.taskId] ?? 0;
      return { ...pack, rwList: awardsAt(pack.reward), buyCount, isFree: !pack.pid, isSoldOut: buyCount === pack.time };
    }).filter(({ rwList }) => rwList.length > 0)
      .sort((a, b) => Number(a.isSoldOut) - Number(b.isSoldOut) || a.taskId - b.taskId);
  }

  /** A pack for money was bought alone: all at once would bring it twice. */
  get isSingleBuy(): boolean {
    const { pt = [], hg = {} } = this.getModel().data ?? {};
    const free = pt.findLast(({ pid }) => !pid)?.taskId ?? 0;
    return Object.keys(hg).some((id) => Number(id) !== free);
  }
}
