import { action } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { socket } from '../../core/socket.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { LimitKind, LimtimeShopViewModel } from './LimtimeShopViewModel.ts';

export interface Goods {
  idx: number;
  /** A `LimitKind`. */
  lt: number;
  /** How many can be bought. */
  ln: number;
  /** The most that its description tells of. */
  bn: number;
  /** What is sold. */
  i: AwardEntry;
  /** Its price. */
  p: AwardEntry;
  /** Discount in tenths: 8 means 80 %. */
  dc?: number;
}

interface Shop {
  /** What is on sale. */
  pt: Goods[];
  /** How often goods were bought in the whole event. */
  hb: Record<number, number>;
  /** And today. */
  hdb: Record<number, number>;
}

declare global {
  interface Protocol {
    2122: (asked: { index: number; num: number }) => Partial<Shop> & { ob?: AwardEntry[] };
  }
}

/** Goods for things that the player has, in small numbers. */
export class LimTimeShopModel extends ActModelBase<Shop> {
  shopConfDatas: readonly Goods[] = [];
  hadBuyOnOnce: Readonly<Record<number, number>> = {};
  hadBuyOnDay: Readonly<Record<number, number>> = {};
  shopDatas: readonly { confData: Goods; remaBuyN: number }[] = [];

  override get reddotNum(): number {
    return LimtimeShopViewModel.getInst().isRed;
  }

  /** Its own dot only says that the player hasn't looked yet. */
  override get isGift(): boolean {
    return false;
  }

  /** What is sold out stands last. */
  @action override customUpdate({ pt, hb, hdb }: Partial<Shop>): void {
    this.shopConfDatas = pt ?? this.shopConfDatas;
    this.hadBuyOnOnce = hb ?? this.hadBuyOnOnce;
    this.hadBuyOnDay = hdb ?? this.hadBuyOnDay;
    const goods = this.shopConfDatas.map((confData) => {
      const bought = confData.lt === LimitKind.event ? this.hadBuyOnOnce : this.hadBuyOnDay;
      return { confData, remaBuyN: confData.ln - (bought[confData.idx] ?? 0) };
    });
    this.shopDatas = goods.sort((a, b) => Number(a.remaBuyN === 0) - Number(b.remaBuyN === 0));
    this.notify();
  }

  async reqBuyShop(index: number, num: number): Promise<void> {
    const body = await socket.fetch(2122, { index, num });
    this.customUpdate(body);
    ItemUtils.showAward(body.ob);
  }
}

export const LimTimeShopConf = activityConf(10011, LimTimeShopModel, 'LimTimeShopView');
