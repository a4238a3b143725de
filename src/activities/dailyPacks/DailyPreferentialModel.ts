import type { AwardEntry } from '../../core/items/Item.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { activityConf } from '../framework/activityConf.ts';
import { DailyPreferentialViewModel } from './DailyPreferentialViewModel.ts';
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
  /** What is on sale. */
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
  override get packs(): PackEntry[] {
    return DailyPreferentialViewModel.getInst().waresDatas;
  }

  /** The product of all packs at once. */
  get bundle(): number {
    return Number(this.op[0][0]);
  }

  getDaily(): Promise<unknown> {
    return this.request(2123);
  }
}

export const DailyPreferentialConf = activityConf(10012, DailyPreferentialModel, 'DailyPreferentialView');
