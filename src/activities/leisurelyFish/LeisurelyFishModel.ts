import type { AwardEntry } from '../../core/items/Item.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { LeisurelyFishViewModel } from './LeisurelyFishViewModel.ts';

/** A possible catch, by its weight. */
export type Catch = KeyValue<AwardEntry>;

export interface LeisurelyFish {
  /** Casts of this round, which open the boxes, and those of today. */
  cn: number;
  dn: number;
  /** Boxes that were claimed. */
  ag: number[];
  /** 1: without the animation. */
  sp: number;
  cf: {
    ic: AwardEntry;
    /** What is rare, and what is common. */
    r: Catch[];
    c: Catch[];
    /** By the casts that each box needs: its awards and its picture. */
    crw: Record<string, AwardEntry[]>;
    bi: Record<string, string>;
  };
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    2202: (asked: { num: number }) => Partial<LeisurelyFish>;
    2203: (asked: { tg: number }) => Partial<LeisurelyFish>;
    2204: (asked: { skip: number }) => Partial<LeisurelyFish>;
  }
}

/** A quiet pond: each cast costs bait, and brings something up. */
export class LeisurelyFishModel extends ActModelBase<LeisurelyFish> {
  override get reddotNum(): number {
    const { isClose, getOneEnough } = LeisurelyFishViewModel.getInst();
    return !isClose && getOneEnough ? 1 : 0;
  }

  async getFish(num: number): Promise<void> {
    const { ob } = await this.request(2202, { num });
    LeisurelyFishViewModel.getInst().setOb(ob);
  }

  async getFishBoxNumAward(tg: number): Promise<void> {
    ItemUtils.showAward((await this.request(2203, { tg })).ob);
  }

  async skip(skip: number): Promise<void> {
    await this.request(2204, { skip });
  }
}

export const LeisurelyFishConf = activityConf(10046, LeisurelyFishModel, 'LeisurelyFishView');
