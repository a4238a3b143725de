import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { CumulativeBenefitsViewModel } from './CumulativeBenefitsViewModel.ts';

interface Benefits {
  /** The player's total. */
  n: number;
  vo: Record<string, {
    idx: number;
    /** The total that it needs. */
    n: number;
    /** What it brings. */
    rw: AwardEntry[];
    /** What its line says. */
    ds: string;
  }>;
  got: number[];
}

declare global {
  interface Protocol {
    2246: (asked: { idx: number }) => Partial<Benefits> & { ob?: AwardEntry[] };
  }
}

/** Milestones of all that was recharged since the event began. */
export class CumulativeBenefitsModel extends ActModelBase<Benefits> {
  override get reddotNum(): number {
    if (this.isClose) return 0;
    return CumulativeBenefitsViewModel.getInst().CumulativeBenefitsDatas.some(({ hasFin, hasGet }) => hasFin && !hasGet) ? 1 : 0;
  }

  async reqRece(idx: number): Promise<void> {
    const { ob } = await this.request(2246, { idx });
    ItemUtils.showAward(ob);
  }
}

export const CumulativeBenefitsConf = activityConf(10063, CumulativeBenefitsModel, 'CumulativeBenefitsView');
