import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';

/** What a limit line speaks of. */
export const GiftLimit = { none: 1, event: 2, day: 3 } as const;

export interface FestivalGift {
  idx: number;
  /** Name. */
  n: string;
  awa: AwardEntry[];
  /** A `GiftLimit`, and how often it can be had; 0: any number of times. */
  bt: number;
  num?: number;
  /** Its price in items, or its product; with neither it is free. */
  c?: AwardEntry;
  pid?: number;
}

interface FestivalGifts {
  fgv: Record<string, FestivalGift>;
  /** How often each was had. */
  hb: Record<number, number>;
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    2198: (asked: { idx: number }) => Partial<FestivalGifts>;
    2236: (asked: { idx: number }) => Partial<FestivalGifts>;
  }
}

/** Gifts of a festival: some free, some for items, some for money. */
abstract class GiftListModel extends ActModelBase<FestivalGifts> {
  protected abstract readonly opcode: 2198 | 2236;

  /** What can still be had comes first. */
  get gifts() {
    const { fgv = {}, hb = {} } = this.data ?? {};
    return Object.values(fgv).map((confData) => {
      const hadBuyNum = hb[confData.idx] ?? 0;
      return { confData, hadBuyNum, hadRece: Boolean(confData.num) && confData.num! <= hadBuyNum };
    }).sort((a, b) => Number(a.hadRece) - Number(b.hadRece) || a.confData.idx - b.confData.idx);
  }

  get isRed(): boolean {
    return !this.isClose && this.gifts.some(({ confData: { c, pid }, hadRece }) => !c && !pid && !hadRece);
  }

  override get reddotNum(): number {
    return this.isRed ? 1 : 0;
  }

  override customUpdate({ ob }: Partial<FestivalGifts>): void {
    this.showBought(ob);
  }

  async reqRece(idx: number): Promise<void> {
    ItemUtils.showPaid((await this.request(this.opcode, { idx })).ob);
  }
}

export class FestivalGiftModel extends GiftListModel {
  protected override readonly opcode = 2198;
}
export class DragonBoatGiftModel extends GiftListModel {
  protected override readonly opcode = 2236;
}

export const FestivalGiftConf = activityConf(10042, FestivalGiftModel, 'FestivalGiftView');
export const DragonBoatGiftConf = activityConf(10057, DragonBoatGiftModel, 'DragonBoatGiftView');
