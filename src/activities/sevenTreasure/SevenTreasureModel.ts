import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { SevenTreasureViewModel } from './SevenTreasureViewModel.ts';

export interface TreasureGift {
  tid: number;
  pid: number;
  /** What it brings. */
  rw: AwardEntry[];
  /** What it is worth, in per cent of its price. */
  w: number;
  /** Its picture on the map. */
  d: string;
}

export interface TreasureGoods {
  /** Its number. */
  i: number;
  /** The pass level from which it is listed. */
  c: number;
  /** How often it can be bought. */
  l: number;
  item: AwardEntry;
  /** Its price. */
  p: AwardEntry;
}

interface Treasures {
  giftVo: TreasureGift[];
  /** The gift that can be bought now. */
  gid: number;
  /** Gifts that were bought. */
  gb: number[];
  shopVo: TreasureGoods[];
  /** How often each of the goods was bought. */
  ab: Record<number, number>;
  /** Milliseconds until the end. */
  et?: number;
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    2128: (asked: { index: number; num: number }) => Partial<Treasures>;
  }
}

const SECOND = 1000;

/** Seven gifts on a map, one after the other, and a shop for what they bring. */
export class SevenTreasureModel extends ActModelBase<Treasures> {
  @observable accessor _updateCountDown = 0;

  /** In seconds, as all events tell it. */
  override get remainCountdown(): number {
    return Math.max(0, this._updateCountDown / SECOND);
  }

  override get reddotNum(): number {
    return SevenTreasureViewModel.getInst().isRed;
  }

  /** Its own dot only says that the player hasn't looked yet. */
  override get isGift(): boolean {
    return false;
  }

  @action override customUpdate({ et, ob }: Partial<Treasures>): void {
    if (et) this._updateCountDown = et;
    ItemUtils.showPaid(ob);
  }

  async buyItem(index: number, num: number): Promise<void> {
    await this.request(2128, { index, num });
  }

  @action override onFixedUpdateMillSecond(ms: number): boolean {
    if (!super.onFixedUpdateMillSecond(ms)) return false;
    if (this._updateCountDown > 0) this._updateCountDown -= ms;
    return true;
  }
}

export const SevenTreasureConf = activityConf(10014, SevenTreasureModel, 'SevenTreausreView');
