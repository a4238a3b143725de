import type { AwardEntry } from '../../core/items/Item.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { LeisurelyFishViewModel } from './LeisurelyFishViewModel.ts';

/** A possible catch, by its weight. */
export type Catch = KeyValue<AwardEntry>;

export interface LeisurelyFish {
  /** Casts of this round, which open the boxes. */
  cn: number;
  /** Casts of today. */
  dn: number;
  /** Boxes that were claimed. */
  ag: number[];
  /** 1: without the animation. */
  sp: number;
  /** What it costs and brings. */
  cf: {
    /** What a cast costs. */
    ic: AwardEntry;
    /** What is rare. */
    r: Catch[];
    /** What is common. */
    c: Catch[];
    /** Awards by the casts that each box needs. */
    crw: Record<string, AwardEntry[]>;
    /** Pictures of the boxes, by the same. */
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
