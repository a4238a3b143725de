import type { AwardEntry } from '../../core/items/Item.ts';
import { updateObject } from '../../core/merge.ts';
import { socket } from '../../core/socket.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { CombineDrawViewModel } from './CombineDrawViewModel.ts';

interface CombineDraw {
  /** What one draw costs. */
  c: AwardEntry;
  /** How many draws there were. */
  n?: number;
  /** Their steps that were claimed. */
  hg?: number[];
  cnr: Record<string, AwardEntry[]>;
  /** What the ring holds: "item:amount,weight;..." */
  dws: string;
}
type Reply = Partial<CombineDraw> & { ob?: AwardEntry[] };

declare global {
  interface Protocol {
    2219: (asked: { num: number }) => Reply;
    2220: (asked: { cnt: number }) => Reply;
  }
}

/** A ring of prizes, drawn one by one or ten at once. */
export class CombineDrawModel extends ActModelBase<CombineDraw> {
  override get reddotNum(): number {
    return CombineDrawViewModel.getInst().isRed;
  }

  override customUpdate({ ob }: Reply): void {
    ItemUtils.showAward(ob);
  }

  /** What it brings shows when the light has come to rest. */
  async draw(num: number): Promise<void> {
    const body = await socket.fetch(2219, { num });
    updateObject(this.data!, body);
    this.notify();
    CombineDrawViewModel.getInst().setFinalReward(body.ob ?? []);
  }

  async getReward(cnt: number): Promise<void> {
    await this.request(2220, { cnt });
  }
}

export const CombineDrawConf = activityConf(10051, CombineDrawModel, 'CombineDrawView');
