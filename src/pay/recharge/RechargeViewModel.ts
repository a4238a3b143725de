import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { tellUnbuilt } from '../../ui/Unbuilt.ts';
import type { Price } from '../../ui/widgets/CostButton.ts';
import { RechargeConfig } from './RechargeConfig.ts';

const GIFT_COIN = 21;

/** Sells for money: to the recharge window, and to every offer of the game. */
export class RechargeViewModel extends ViewModel {
  readonly hasAllRed: boolean = false;

  static getInst(): RechargeViewModel {
    return singleton(RechargeViewModel);
  }

  /** Buys for money. Nothing is to be waited for: the goods come by push. */
  rechargeReqId(product: number): void {
    user.rechargeModel.getRechGoldReq(product).catch(() => {});
  }

  /** Buys for gift coins. */
  buyGiftCion(product: number): void {
    user.rechargeModel.useGiftCion(product).catch(() => {});
  }

  /** Buys an offer: with gift coins if it allows them and there are enough, else for money. */
  buyOffer(product: number): void {
    if (this.isForCoins(product)) this.buyGiftCion(product);
    else this.rechargeReqId(product);
  }

  /** What the offer's button shows: `btn.showPrice(services.recharge.priceOf(pid))`. */
  priceOf(product: number): Price {
    const price = RechargeConfig.getRechargeByid(product)?.price ?? 0;
    return this.isForCoins(product) ? { k: GIFT_COIN, v: price } : { money: price };
  }

  isForCoins(product: number): boolean {
    const row = RechargeConfig.getRechargeByid(product);
    return row?.ifgiftcoin === 1 && ItemUtils.isEnough(GIFT_COIN, row.price);
  }

  buyGift(type: number, level: number): Promise<void> {
    return user.rechargeModel.buyGift(type, level);
  }

  /** Whether the product was bought before. */
  getisFirstCharge(product: number): boolean {
    return (user.userInfo.rs.get(String(product)) ?? 0) >= 1;
  }

  jumpToView(_tab?: number): void {
    tellUnbuilt();
  }
}
