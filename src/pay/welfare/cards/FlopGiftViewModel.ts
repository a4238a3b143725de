import { computed } from 'mobx';
import { versionDisable } from '../../../core/gates/edition.ts';
import { checkSystemOpen, checkSystemOpenCondition } from '../../../core/gates/gates.ts';
import { services } from '../../../core/services.ts';
import { user } from '../../../core/user.ts';
import { singleton } from '../../../framework/singleton.ts';
import { ViewModel } from '../../../framework/views/ViewModel.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { computerPrice } from '../../../ui/popups/price.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { callLater } from '../../../engine/loop.ts';
import { FlopGiftConfig } from './FlopGiftConfig.ts';

const SYSTEM = 53;
const DISCOUNT = 10026;
const Text = { mustRefresh: 398, lacks: 514, over: 3528 } as const;

/** Turns cards for tickets, and sells these. */
export class FlopGiftViewModel extends ViewModel {
  static getInst(): FlopGiftViewModel {
    return singleton(FlopGiftViewModel);
  }

  get tickets(): number {
    return Number(user.bag.getCount(FlopGiftConfig.amount('flopCost').k));
  }

  @checkSystemOpen(SYSTEM) async flopGiftReq(index: number): Promise<void> {
    if (this.tickets > 0) await user.flopgift.flopGiftReq(index);
    else this.openBuyItem(1);
  }

  @checkSystemOpen(SYSTEM) async fastFlopGiftReq(): Promise<void> {
    if (user.flopgift.sp === 1) ToastUtils.show(Text.mustRefresh);
    else if (this.tickets > 0) await user.flopgift.fastFlopGiftReq();
    else this.openBuyItem();
  }

  @checkSystemOpen(SYSTEM) refreshReq(): Promise<void> {
    return user.flopgift.refreshReq();
  }

  @checkSystemOpen(SYSTEM) buyItemReq(count: number): Promise<void> {
    return user.flopgift.buyItemReq(count);
  }

  openBuyItem(initCount = 10): void {
    const { k: costId, v: price } = FlopGiftConfig.amount('flopItemBuy');
    const disPrice = FlopGiftConfig.amount('activityCost').v;
    const discount = {
      dicount: Number(FlopGiftConfig.getInitVaule('discount')),
      dicountNum: Number(FlopGiftConfig.getInitVaule('discountNum')) - user.flopgift.tb,
    };
    const disActId = this.#discount;
    CommonUtils.showBuyItem({
      itemId: FlopGiftConfig.amount('flopCost').k, costId, price, ...discount, initCount, isTips: true, disActId, disPrice,
      buyCallFunc: (count) => {
        if (disActId !== this.#discount) return this.#askAgain();
        const total = computerPrice(count, { price: disActId ? disPrice : price, ...discount });
        if (ItemUtils.isEnough(costId, total)) return this.buyItemReq(count);
        return ToastUtils.show(Text.lacks);
      },
    });
  }

  /** The event whose price holds now, if there is one. */
  get #discount(): number {
    return services.activityView.getIsOpenActivity(DISCOUNT) && !user.activity.models[DISCOUNT].isClose ? DISCOUNT : 0;
  }

  /** Nobody pays another price than the one they saw: with the event it has changed, and the pop-up opens anew. */
  #askAgain() {
    if (!this.#discount) ToastUtils.show(Text.over);
    callLater(() => this.openBuyItem());
  }

  @computed get Red(): boolean {
    return checkSystemOpenCondition(SYSTEM, false) && !versionDisable() && this.tickets > 0;
  }
}
