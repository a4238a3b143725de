import { i18n } from '../../core/i18n.ts';
import { inOrder } from '../../core/kinds/RewardState.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { openView } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { claimState } from '../framework/rewards.ts';
import type { CombinePresentModel, PresentRow } from './CombinePresentModel.ts';

const Text = { signed: 3863, box: 3883, days: 3884 } as const;
const RECHARGE = 105;
const TAKEN = 1;

export class CombinePresentViewModel extends ActViewModelBase<CombinePresentModel> {
  static getInst(): CombinePresentViewModel {
    return singleton(CombinePresentViewModel);
  }

  constructor() {
    super(10049);
  }

  get combinePresentDataVo() {
    return this.getModel().data;
  }

  /** What a day's sign-in asks for and brings. */
  get curDayInfo() {
    const [[price, reward = '']] = this.getModel().op;
    return { price: Number(price), reward: keyValues.str2kv(reward) };
  }

  get dayRewardInfo() {
    const [, [days, icon, reward = ''] = []] = this.getModel().op;
    return { targetDay: Number(days), icon, reward: keyValues.str2kv(reward) };
  }

  /** Makes up for a day that was missed. */
  get signInfo() {
    const [, , [pid, reward = ''] = []] = this.getModel().op;
    return { pid, reward: keyValues.str2kv(reward) };
  }

  get days(): number {
    return this.combinePresentDataVo?.ds ?? 0;
  }

  get canMakeUp(): boolean {
    return !this.isClose && (this.combinePresentDataVo?.rps ?? 0) > 0 && this.days < this.dayRewardInfo.targetDay;
  }

  get isPriceReached(): boolean {
    return (this.combinePresentDataVo?.dCnt ?? 0) >= this.curDayInfo.price;
  }

  get signState(): number {
    return claimState(this.isPriceReached, this.combinePresentDataVo?.s === TAKEN);
  }

  get boxState(): number {
    return claimState(this.days >= this.dayRewardInfo.targetDay, this.combinePresentDataVo?.gcw === TAKEN);
  }

  /** Whoever hasn't recharged enough is led to where they can. */
  geSignReward(): unknown {
    if (!this.isPriceReached) return this.#recharge();
    return this.combinePresentDataVo?.s === TAKEN ? ToastUtils.show(Text.signed) : this.getModel().sign();
  }

  getDayReward(): unknown {
    if (this.dayRewardRed) return this.getModel().getDayReward();
    const { targetDay, reward } = this.dayRewardInfo;
    const dataVo = {
      id: 1, desc: i18n(Text.box, targetDay), countDesc: i18n(Text.days, this.days), hasGet: this.combinePresentDataVo?.gcw === TAKEN,
      rewards: reward,
    };
    return openView('RichStarRewardView', { dataVo });
  }

  getReward({ idx, rc }: PresentRow): unknown {
    if ((this.combinePresentDataVo?.cnt ?? 0) < rc) return this.#recharge();
    return this.getHasGet(idx) ? undefined : this.getModel().getReward(idx);
  }

  /** What is paid after the end counts for nothing here. */
  #recharge(): unknown {
    return this.isOver() ? undefined : route(RECHARGE);
  }

  /** For money alone. */
  sign(): unknown {
    return this.isOver() ? undefined : services.recharge.rechargeReqId(this.signInfo.pid);
  }

  getHasGet(idx: number): boolean {
    return this.combinePresentDataVo?.hg?.includes(idx) ?? false;
  }

  getShowList() {
    const { cps = {}, cnt = 0 } = this.combinePresentDataVo ?? {};
    return inOrder(Object.values(cps).sort((a, b) => a.idx - b.idx)
      .map((row) => ({ ...row, state: claimState(cnt >= row.rc, this.getHasGet(row.idx)) })));
  }

  get curDayRed(): boolean {
    return this.isPriceReached && this.combinePresentDataVo?.s !== TAKEN;
  }

  get dayRewardRed(): boolean {
    return this.days >= this.dayRewardInfo.targetDay && this.combinePresentDataVo?.gcw !== TAKEN;
  }

  get rewardRed(): boolean {
    return this.getShowList().some(({ rc, idx }) => (this.combinePresentDataVo?.cnt ?? 0) >= rc && !this.getHasGet(idx));
  }

  get isRed(): number {
    return this.isExist() && this.combinePresentDataVo && (this.curDayRed || this.dayRewardRed || this.rewardRed) ? 1 : 0;
  }
}
