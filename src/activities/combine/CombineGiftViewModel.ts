import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { singleton } from '../../framework/singleton.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { CombineGiftModel, GiftDay } from './CombineGiftModel.ts';

const Text = { notYet: 3900, buyFirst: 3901 } as const;
const LAST = 1000;

export class CombineGiftViewModel extends ActViewModelBase<CombineGiftModel> {
  static getInst(): CombineGiftViewModel {
    return singleton(CombineGiftViewModel);
  }

  constructor() {
    super(10053);
  }

  get combineGiftDataVo() {
    return this.getModel().data;
  }

  get rechargeInfo(): { price: number; pid: string } {
    const [[price, pid]] = this.getModel().op;
    return { price: Number(price), pid };
  }

  get isBought(): boolean {
    return Boolean(this.combineGiftDataVo?.by);
  }

  isReached({ d }: GiftDay): boolean {
    return (this.combineGiftDataVo?.day ?? 0) >= d;
  }

  getHasGet(idx: number): boolean {
    return this.combineGiftDataVo?.hg?.includes(idx) ?? false;
  }

  /** What was claimed stands last; nothing else is moved. */
  getShowList(): GiftDay[] {
    const order = ({ idx }: GiftDay) => idx + (this.getHasGet(idx) ? LAST : 0);
    return Object.values(this.combineGiftDataVo?.vos ?? {}).sort((a, b) => order(a) - order(b));
  }

  getDayReward(row: GiftDay): unknown {
    if (!this.isReached(row)) return ToastUtils.show(Text.notYet);
    if (this.isBought) return this.getHasGet(row.idx) ? undefined : this.getModel().getDayReward(row.idx);
    if (!this.isOver()) CommonUtils.showCommonTipView({ tipStr: i18n(Text.buyFirst), tipAlign: 'center', tipStrVc: 0, okCallBack: () => this.buy() });
    return undefined;
  }

  /** For money alone. */
  buy(): unknown {
    const { pid, price } = this.rechargeInfo;
    return this.isOver() ? undefined : services.recharge.rechargeReqId(pid, price);
  }

  get isShowRed(): boolean {
    return this.isBought && this.getShowList().some((row) => this.isReached(row) && !this.getHasGet(row.idx));
  }

  get isRed(): number {
    return this.isExist() && this.isShowRed ? 1 : 0;
  }
}
