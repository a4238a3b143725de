import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';
import { openView } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { claimState } from '../framework/rewards.ts';
import type { CombineRechargeModel, RechargeTier } from './CombineRechargeModel.ts';

const Text = { day: 1605, notYet: 3831, claimed: 3822 } as const;

export class CombineRechargeViewModel extends ActViewModelBase<CombineRechargeModel> {
  static getInst(): CombineRechargeViewModel {
    return singleton(CombineRechargeViewModel);
  }

  constructor() {
    super(10048);
  }

  get combineRechargeDataVo() {
    return this.getModel().data;
  }

  get dayShowList(): number[] {
    return this.getModel().op.map(([day]) => Number(day));
  }

  get btnTabDatas() {
    return this.dayShowList.map((id) => ({ id, name: StringUtils.withNumeral(Text.day, id) }));
  }

  get btnTabReds() {
    return this.dayShowList.map((id) => ({ id, redFlag: this.isShowRedByDay(id) }));
  }

  get rechargeShowList(): RechargeTier[] {
    return Object.values(this.combineRechargeDataVo?.conf ?? {});
  }

  /** The largest tier, which the event recommends. */
  get rechargeMaxVo(): RechargeTier | undefined {
    return this.rechargeShowList.at(-1);
  }

  getRechargeBaseVo(idx: number): RechargeTier | undefined {
    return this.rechargeShowList.find((tier) => tier.idx === idx);
  }

  getDayRewardShowList(day: number): AwardEntry[] {
    const found = this.getModel().op.find(([one]) => Number(one) === day);
    return found ? keyValues.str2kv(found[1]) : [];
  }

  getCanGet(day: number): boolean {
    const { d = 0, rid } = this.combineRechargeDataVo ?? {};
    return Boolean(rid) && day <= d;
  }

  getHasGet(day: number): boolean {
    return this.combineRechargeDataVo?.hg?.includes(day) ?? false;
  }

  stateOf(day: number): number {
    return claimState(this.getCanGet(day), this.getHasGet(day));
  }

  isShowRedByDay(day: number): boolean {
    return this.getCanGet(day) && !this.getHasGet(day);
  }

  getDayReward(day: number): unknown {
    if (!this.getCanGet(day)) return ToastUtils.showTipsDownToUp(StringUtils.withNumeral(Text.notYet, day));
    return this.getHasGet(day) ? ToastUtils.show(Text.claimed) : this.getModel().getDayReward(day);
  }

  /** Only the largest tier is sold without a word. */
  recharge(idx: number): unknown {
    const tier = this.getRechargeBaseVo(idx);
    if (this.combineRechargeDataVo?.rid || !tier || this.isOver()) return undefined;
    return tier === this.rechargeMaxVo ? this.rechargeReqId(tier.pid) : openView('CombineRechargeTipsView', { idx });
  }

  rechargeReqId(product: number | string): unknown {
    return TableReader.row('recharge_base', Number(product)) && services.recharge.buyOffer(product);
  }

  get isShowRed(): boolean {
    return this.dayShowList.some((day) => this.isShowRedByDay(day));
  }

  get isRed(): number {
    return this.isExist() && this.isShowRed ? 1 : 0;
  }
}
