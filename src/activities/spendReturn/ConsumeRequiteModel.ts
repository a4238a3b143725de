import { action } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { claimState } from '../framework/rewards.ts';
import { ConsumeRequiteViewModel } from './ConsumeRequiteViewModel.ts';

interface Milestone {
  index: number;
  /** What must be spent. */
  num: number;
  desc: string;
  rewards: AwardEntry[];
}

interface Spending {
  /** Spent since the event began. */
  n: number;
  confVo: Record<string, Milestone>;
  /** Milestones that were claimed. */
  got: number[];
}

declare global {
  interface Protocol {
    /** `num` is the milestone's index. */
    2163: (asked: { num: number }) => Partial<Spending> & { ob?: AwardEntry[] };
  }
}

const { NOTATTAIN, NOTGET, HASGET } = RewardState;

/** Gives something back for what was spent. A milestone that was reached stays so. */
export class ConsumeRequiteModel extends ActModelBase<Spending> {
  consumeRequiteDatas: Record<number, { confData: Milestone; state: number }> = {};
  hadConsume = 0;

  override get reddotNum(): number {
    return ConsumeRequiteViewModel.getInst().canReceRed ? 1 : 0;
  }

  override customUpdate({ confVo, got, n }: Partial<Spending>): void {
    if (n === undefined) return;
    this.hadConsume = n;
    if (confVo && got) {
      this.consumeRequiteDatas = Object.fromEntries(Object.values(confVo).map((confData) =>
        [confData.index, { confData, state: claimState(n >= confData.num, got.includes(confData.index)) }]));
    }
    for (const row of Object.values(this.consumeRequiteDatas)) {
      if (row.state === NOTATTAIN && row.confData.num <= n) row.state = NOTGET;
    }
  }

  @action async reqRece(num: number): Promise<void> {
    const { ob } = await this.request(2163, { num });
    this.consumeRequiteDatas[num].state = HASGET;
    ItemUtils.showItems(ob);
    this.notify();
  }
}

export const ConsumeRequiteConf = activityConf(10031, ConsumeRequiteModel, 'ConsumeRequiteView');
