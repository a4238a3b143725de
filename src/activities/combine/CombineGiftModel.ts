import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { CombineGiftViewModel } from './CombineGiftViewModel.ts';

export interface GiftDay {
  idx: number;
  /** The day from which it can be claimed. */
  d: number;
  /** What its line says. */
  ds: string;
  /** What it brings. */
  rw: AwardEntry[];
}

interface CombineGift {
  vos: GiftDay[];
  day: number;
  /** 1: the gift was bought. */
  by: number;
  /** What was claimed, by its number. */
  hg: number[];
}

declare global {
  interface Protocol {
    2224: (asked: { idx: number }) => Partial<CombineGift> & { ob?: AwardEntry[] };
  }
}

/** Bought once, it pays out day by day. */
export class CombineGiftModel extends ActModelBase<CombineGift> {
  override get reddotNum(): number {
    return CombineGiftViewModel.getInst().isRed;
  }

  /** Whoever has bought it needs no reminder. */
  override reddot(): boolean {
    const isWanted = this.isExist && this.data?.actTemp?.dr === 1 && !this.data.by;
    return (this.firstLoginReddot && isWanted) || this.reddotNum > 0;
  }

  override customUpdate({ ob }: { ob?: AwardEntry[] }): void {
    ItemUtils.showAward(ob);
  }

  async getDayReward(idx: number): Promise<void> {
    await this.request(2224, { idx });
  }
}

export const CombineGiftConf = activityConf(10053, CombineGiftModel, 'CombineGiftView');
