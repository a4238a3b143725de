import type { AwardEntry } from '../../core/items/Item.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { activityConf } from '../framework/activityConf.ts';
import { awardsAt } from '../framework/rewards.ts';
import { type PackEntry, type Renewed, RenewedPacksModel } from './RenewedPacksModel.ts';

export interface DiscountPack {
  taskId: number;
  /** Its product; the free pack has none. */
  pid?: number;
  /** How often it can be had until the next renewal. */
  time: number;
  /** Awards by the pass level from which they hold. */
  reward: Record<string, AwardEntry[]>;
  img: string;
  /** The rebate in per cent, and what the pack is worth. */
  tips: KeyValue;
}

interface DiscountPacks extends Renewed {
  pt: DiscountPack[];
  /** How often each was had since the last renewal. */
  hg: Record<number, number>;
}

declare global {
  interface Protocol {
    2123: () => Partial<DiscountPacks>;
  }
}

/** Packs of the day side by side, and all of them at once for less. */
export class DailyPreferentialModel extends RenewedPacksModel<DiscountPacks> {
  get waresDatas(): (DiscountPack & PackEntry)[] {
    const { pt = [], hg = {} } = this.data ?? {};
    return pt.map((pack) => {
      const buyCount = hg[pack.taskId] ?? 0;
      return { ...pack, rwList: awardsAt(pack.reward), buyCount, isFree: !pack.pid, isSoldOut: buyCount === pack.time };
    }).filter(({ rwList }) => rwList.length > 0)
      .sort((a, b) => Number(a.isSoldOut) - Number(b.isSoldOut) || a.taskId - b.taskId);
  }

  override get packs(): PackEntry[] {
    return this.waresDatas;
  }

  /** The product of all packs at once. */
  get bundle(): number {
    return Number(this.op[0][0]);
  }

  /** A pack for money was bought alone: all at once would bring it twice. */
  get isSingleBuy(): boolean {
    const { pt = [], hg = {} } = this.data ?? {};
    const free = pt.findLast(({ pid }) => !pid)?.taskId ?? 0;
    return Object.keys(hg).some((id) => Number(id) !== free);
  }

  getDaily(): Promise<unknown> {
    return this.request(2123);
  }
}

export const DailyPreferentialConf = activityConf(10012, DailyPreferentialModel, 'DailyPreferentialView');
