import { singleton } from '../../framework/singleton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { awardsAt } from '../framework/rewards.ts';
import type { DailyGiftPackModel, GiftPack } from './DailyGiftPackModel.ts';
import type { PackEntry } from './RenewedPacksModel.ts';

export class DailyGiftPackViewModel extends ActViewModelBase<DailyGiftPackModel> {
  static getInst(): DailyGiftPackViewModel {
    return singleton(DailyGiftPackViewModel);
  }

  constructor() {
    super(10001);
  }

  /** Packs without awards at the player's level aren't shown. */
  get giftPackListData(): (GiftPack & PackEntry)[] {
    const { gm = [], hasGot = {} } = this.getModel().data ?? {};
    return Object.values(gm).map((pack) => {
      const buyCount = hasGot[pack.id] ?? 0;
      return { ...pack, rwList: awardsAt(pack.rw), buyCount, isFree: !pack.pid, isSoldOut: buyCount === pack.t };
    }).filter(({ rwList }) => rwList.length > 0);
  }
}
