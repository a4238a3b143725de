import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { CombineSignViewModel } from './CombineSignViewModel.ts';

export interface SignRow {
  idx: number;
  /** Days that must be signed, and its name. */
  d: number;
  dec: string;
  /** What it brings. */
  rw: AwardEntry[];
}

interface CombineSign {
  cnf: Record<string, SignRow>;
  /** Days that were signed. */
  d: number;
  /** What was claimed, by its number. */
  hg: number[];
  /** Points, and the boxes taken for them. */
  p: number;
  hgb: number[];
}
type Reply = Partial<CombineSign> & { ob?: AwardEntry[] };

declare global {
  interface Protocol {
    2221: (asked: { idx: number }) => Reply;
    2222: (asked: { point: number }) => Reply;
    /** The campaign has reached the level that opens the event. */
    2223: () => Reply;
  }
}

/** Days signed since the servers were merged, and points for them. */
export class CombineSignModel extends ActModelBase<CombineSign> {
  override get reddotNum(): number {
    return CombineSignViewModel.getInst().isRed;
  }

  override customUpdate({ ob }: Reply): void {
    ItemUtils.showAward(ob);
  }

  async getReward(idx: number): Promise<void> {
    await this.request(2221, { idx });
  }

  async getPointBox(point: number): Promise<void> {
    await this.request(2222, { point });
  }

  async unLock(): Promise<void> {
    await this.request(2223);
  }
}

export const CombineSignConf = activityConf(10050, CombineSignModel, 'CombineSignView');
