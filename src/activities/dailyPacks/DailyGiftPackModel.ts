import type { AwardEntry } from '../../core/items/Item.ts';
import { activityConf } from '../framework/activityConf.ts';
import { DailyGiftPackViewModel } from './DailyGiftPackViewModel.ts';
import { type PackEntry, type Renewed, RenewedPacksModel } from './RenewedPacksModel.ts';

export interface GiftPack {
  id: number;
  /** Its product; a free pack has none. */
  pid?: number;
  /** How often it can be had until the next renewal. */
  t: number;
  /** Name. */
  n: string;
  /** What a pack for money is worth. */
  vd?: string | number;
  /** Awards by the pass level from which they hold. */
  rw: Record<string, AwardEntry[]>;
}

interface GiftPacks extends Renewed {
  /** What is on sale. */
  gm: GiftPack[];
  /** How often each was had since the last renewal. */
  hasGot: Record<number, number>;
}

declare global {
  interface Protocol {
    2108: (asked: { taskId: number }) => Partial<GiftPacks>;
  }
}

/** A short list of packs for each day. */
export class DailyGiftPackModel extends RenewedPacksModel<GiftPacks> {
  override get packs(): PackEntry[] {
    return DailyGiftPackViewModel.getInst().giftPackListData;
  }

  reqReceiveGiftPack(taskId: number): Promise<unknown> {
    return this.request(2108, { taskId });
  }
}

export const DailyGiftPackConf = activityConf(10001, DailyGiftPackModel, 'DailyGiftPackView');
