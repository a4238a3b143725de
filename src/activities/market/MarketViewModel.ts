/*
 * Answers the market page's questions from MarketModel and passes purchases on to it, keeping no
 * state of its own.
 */
import type { AwardEntry } from '../../core/items/Item.ts';
import { singleton } from '../../framework/singleton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { PayKind } from '../framework/PayKind.ts';
import type { MarketGift, MarketModel } from './MarketModel.ts';

export class MarketViewModel extends ActViewModelBase<MarketModel> {
  static getInst(): MarketViewModel {
    return singleton(MarketViewModel);
  }

  constructor() {
    super(10019);
  }

  get giftList(): MarketGift[] {
    // Gifts that bring nothing are dropped here, so they neither get a row nor count in canFree.
    return this.getModel().giftList.filter(({ r }) => r.length > 0);
  }

  getHsGotCount(index: number): number {
    return this.getModel().hasGot[index] ?? 0;
  }

  getGiftShowList(index: number): readonly AwardEntry[] {
    return this.getModel().giftList.find(({ idx }) => idx === index)?.r ?? [];
  }

  get canFree(): boolean {
    // A free gift with t of 1 counts while it was had 0 times; after one claim 1 < 1 fails.
    return this.giftList.some(({ ty, idx, t }) => ty === PayKind.free && this.getHsGotCount(idx) < t);
  }

  reqBuyWeekGfit(index: number): Promise<void> {
    return this.getModel().reqBuyWeekGfit(index);
  }
}
