import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { RechargePresentViewModel } from './RechargePresentViewModel.ts';

/** A gift for who has recharged so much; it then brings something day by day. */
export interface Present {
  id: number;
  num: number;
  /** Its price, in items. */
  c: AwardEntry[];
  /** What it brings in all. */
  n: string | number;
}

export interface PresentDay {
  /** Its gift. */
  nId: number;
  idx: number;
  day: number;
  /** What it brings. */
  aw: AwardEntry[];
}

interface Presents {
  /** Recharged since the event began. */
  recN?: number;
  gvo?: Present[];
  vos?: PresentDay[];
  /** The day of each gift that was bought, from 1. */
  gtd?: Record<number, number>;
  /** Days that were claimed, by gift. */
  gAw?: Record<number, number[]>;
}

declare global {
  interface Protocol {
    /** `idx` is the gift. */
    2179: (asked: { idx: number }) => Presents & { ob?: AwardEntry[] };
    /** `id` is the day's index. */
    2180: (asked: { id: number }) => Presents & { ob?: AwardEntry[] };
  }
}

const Text = { bought: 8222, claimed: 8226 } as const;

export class RechargePresentModel extends ActModelBase<Presents> {
  override get reddotNum(): number {
    return RechargePresentViewModel.getInst().isRed;
  }

  override get isGift(): boolean {
    return RechargePresentViewModel.getInst().isGift;
  }

  async buyItemGift(idx: number): Promise<void> {
    ItemUtils.showItems((await this.request(2179, { idx })).ob);
    ToastUtils.show(Text.bought);
  }

  async getItemGift(id: number): Promise<void> {
    ItemUtils.showAward((await this.request(2180, { id })).ob);
    ToastUtils.show(Text.claimed);
  }
}

export const RechargePresentConf = activityConf(10036, RechargePresentModel, 'RechargePresentView');
