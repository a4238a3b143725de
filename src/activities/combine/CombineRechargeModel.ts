import type { AwardEntry } from '../../core/items/Item.ts';
import { closeView } from '../../core/views.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { CombineRechargeViewModel } from './CombineRechargeViewModel.ts';

export interface RechargeTier {
  idx: number;
  pid: number | string;
  /** A picture that recommends it. */
  mk?: string;
}

interface CombineRecharge {
  conf: Record<string, RechargeTier>;
  /** The tier that was bought. */
  rid?: number;
  /** The last day that can be claimed. */
  d: number;
  /** Days that were claimed. */
  hg: number[];
}
type Reply = Partial<CombineRecharge> & { ob?: AwardEntry[] };

declare global {
  interface Protocol {
    2215: (asked: { day: number }) => Reply;
  }
}

/** One of several tiers is bought, once; then each day brings something. */
export class CombineRechargeModel extends ActModelBase<CombineRecharge> {
  override get reddotNum(): number {
    return CombineRechargeViewModel.getInst().isRed;
  }

  /** Whatever comes may be the purchase: the window that advises another tier has done its work. */
  override customUpdate({ ob }: Reply): void {
    ItemUtils.showAward(ob);
    closeView('CombineRechargeTipsView');
  }

  async getDayReward(day: number): Promise<void> {
    await this.request(2215, { day });
  }
}

export const CombineRechargeConf = activityConf(10048, CombineRechargeModel, 'CombineRechargeView');
