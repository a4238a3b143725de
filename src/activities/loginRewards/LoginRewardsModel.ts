import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { LoginModelBase } from './LoginModelBase.ts';

declare global {
  interface Protocol {
    2121: (asked: { day: number }) => { ag: number[]; ob?: AwardEntry[] };
  }
}

/** Seven days, an award each. */
export class LoginRewardsModel extends LoginModelBase {
  get ag() {
    return this.data?.ag;
  }

  get day() {
    return this.data?.d;
  }

  get reward() {
    return this.data?.rws;
  }

  async getRewardReq(day: number): Promise<void> {
    const { ob } = await this.request(2121, { day });
    if (!ob) return;
    ItemUtils.showItems(ob);
    this.hideWhenDone();
  }
}

export const LoginRewardConf = activityConf(10008, LoginRewardsModel, 'LoginRewardsView');
