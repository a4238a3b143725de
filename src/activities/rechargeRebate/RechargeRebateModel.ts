import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { inOrder, RewardState } from '../../core/kinds/RewardState.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { claimState } from '../framework/rewards.ts';

interface Tier {
  /** What must be recharged. */
  num: number;
  dec: string;
  /** What it brings. */
  rw: AwardEntry[];
  /** By this it is claimed. */
  idx: number;
  /** Where one recharges. */
  l: number;
}

interface Rebate {
  tvo: Record<string, Tier>;
  /** Keys of the tiers that were claimed. */
  hg: number[];
  cnt: number;
}

declare global {
  interface Protocol {
    2153: (asked: { index: number }) => Partial<Rebate> & { ob: AwardEntry[] };
  }
}

/** A ladder of rewards for what was recharged since it began. */
export class RechargeRebateModel extends ActModelBase<Rebate> {
  get hadRecharge(): number {
    return this.data?.cnt ?? 0;
  }

  get rechargeRebateDatas(): (Tier & { state: number })[] {
    const { tvo = {}, hg = [] } = this.data ?? {};
    return inOrder(Object.entries(tvo).map(([key, tier]) => (
      { ...tier, state: claimState(this.hadRecharge >= tier.num, hg.includes(Number(key))) }
    )));
  }

  override get reddotNum(): number {
    return this.rechargeRebateDatas.some(({ state }) => state === RewardState.NOTGET) ? 1 : 0;
  }

  async reqRece(index: number): Promise<void> {
    const { ob } = await this.request(2153, { index });
    // the reply need not repeat what was claimed
    const { tvo = {}, hg = [] } = this.data ?? {};
    const taken = Object.keys(tvo).filter((key) => tvo[key].idx === index).map(Number);
    this.updateByServer({ hg: [...new Set([...hg, ...taken])] });
    ItemUtils.showItems(ob);
  }
}

export const RechargeRebateConf = activityConf(10028, RechargeRebateModel, 'RechargeRebateView');
