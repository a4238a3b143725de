import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { CombinePresentViewModel } from './CombinePresentViewModel.ts';

export interface PresentRow {
  idx: number;
  /** The progress that it asks for. */
  rc: number;
  /** What it brings. */
  rw: AwardEntry[];
}

interface CombinePresent {
  /** Recharged today. */
  dCnt?: number;
  /** 1: signed today. */
  s?: number;
  /** Days that were signed. */
  ds?: number;
  /** 1: the box for them was taken. */
  gcw?: number;
  /** Recharged in all, and what was claimed for it. */
  cnt?: number;
  cps?: Record<string, PresentRow>;
  /** What was claimed, by its number. */
  hg?: number[];
  /** Missed days that can be made up for. */
  rps?: number;
  /** What it has brought. */
  ob?: AwardEntry[];
}
type Reply = CombinePresent;

declare global {
  interface Protocol {
    2216: () => Reply;
    2217: () => Reply;
    2218: (asked: { idx: number }) => Reply;
  }
}

/** A sign-in for who recharges, a box for enough days, and presents for the total. */
export class CombinePresentModel extends ActModelBase<CombinePresent> {
  override get reddotNum(): number {
    return CombinePresentViewModel.getInst().isRed;
  }

  override customUpdate({ ob }: Reply): void {
    ItemUtils.showAward(ob);
  }

  async sign(): Promise<void> {
    await this.request(2216);
  }

  async getDayReward(): Promise<void> {
    await this.request(2217);
  }

  async getReward(idx: number): Promise<void> {
    await this.request(2218, { idx });
  }
}

export const CombinePresentConf = activityConf(10049, CombinePresentModel, 'CombinePresentView');
