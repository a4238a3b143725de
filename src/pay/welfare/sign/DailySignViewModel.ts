import { computed } from 'mobx';
import { checkSystemOpen, checkSystemOpenCondition } from '../../../core/gates/gates.ts';
import { i18n } from '../../../core/i18n.ts';
import type { KeyValue } from '../../../core/tables/keyValues.ts';
import { user } from '../../../core/user.ts';
import { singleton } from '../../../framework/singleton.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { DailySignConfig, SignRewardState } from './DailySignConfig.ts';

const SYSTEM = 39;
const Text = { notEnough: 22, confirm: 382, usedUp: 383 } as const;

export class DailySignViewModel {
  #onTheirWay = 0;

  static getInst(): DailySignViewModel {
    return singleton(DailySignViewModel);
  }

  get rn(): number {
    return user.dailysign.rn;
  }

  get ilg(): number {
    return user.dailysign.ilg;
  }

  getRewardList = DailySignConfig.getMonthConfig;

  isGet = (day: number): boolean => user.dailysign.rewardeds.includes(day);

  isSumGet = (days: number): boolean => user.dailysign.rewardtotals.includes(days);

  getCostItem = (ordinal: number): KeyValue | undefined => DailySignConfig.repairSignCostMap.get(ordinal);

  /** Today waits, or the reward for several days. */
  @computed get red(): boolean {
    if (!checkSystemOpenCondition(SYSTEM, false)) return false;
    const { g, rewardeds } = user.dailysign;
    const isDue = DailySignConfig.getCurMonthConfig(g).some(({ daycond }) => rewardeds.length >= daycond && !this.isSumGet(daycond));
    return isDue || this.ilg === 0;
  }

  /** The state of a day, a `SignRewardState`. */
  stateOf(day: number): number {
    const { days, ilg } = user.dailysign;
    if (day > days) return SignRewardState.NOFINISH;
    if (day === days) return ilg ? SignRewardState.ISRECEIVE : SignRewardState.ISFINISH;
    return this.isGet(day) ? SignRewardState.ISRECEIVE : SignRewardState.REGET;
  }

  @checkSystemOpen(SYSTEM) getRewardReq(day: number, state: number): Promise<void> | undefined {
    if (state === SignRewardState.ISFINISH) return user.dailysign.getRewardReq();
    return state === SignRewardState.REGET ? this.#signMissed(day) : undefined;
  }

  getSumReward(days: number): Promise<void> {
    return user.dailysign.getSumRewardReq(days);
  }

  /** The first ones are free, the others cost more and more, and there is an end. Those on their way count, too. */
  async #signMissed(day: number): Promise<void> {
    const ordinal = this.rn + this.#onTheirWay + 1;
    const { freerepairnum = 0, repairnum = 0 } = DailySignConfig.getRepairNum(user.userVip.vipLevel) ?? {};
    const sign = async () => {
      this.#onTheirWay++;
      await user.dailysign.getLoginGiftReq(day).finally(() => this.#onTheirWay--);
    };
    const cost = this.getCostItem(ordinal);
    if (ordinal <= freerepairnum) return sign();
    if (ordinal > repairnum || !cost) {
      ToastUtils.show(Text.usedUp);
    } else {
      CommonUtils.showCommonTipView({
        tipStr: i18n(Text.confirm, cost.v),
        okCallBack: () => (ItemUtils.isEnough(cost.k, cost.v) ? sign() : ToastUtils.show(Text.notEnough)),
      });
    }
  }
}
