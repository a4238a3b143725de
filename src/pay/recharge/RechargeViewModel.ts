import { computed } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, isOpenOrComing, openView, raise, type ViewName, viewOf } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import type { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { openPage } from '../../ui/screen/standInMiddle.ts';
import type { Price } from '../../ui/widgets/CostButton.ts';
import { RechargeConfig } from './RechargeConfig.ts';
import { RechargeTabType } from './RechargeDefine.ts';
import type { RechargeTempVo } from './RechargeModel.ts';

const GIFT_COIN = 21;
const SYSTEM = 71;
const MONTH_CARDS = 10009;
const MEMBER_CARDS = 10010;
const Text = { diamonds: 324, monthCards: 1968, memberCards: 325, coins: 864 } as const;
/** The views of the tabs. */
const VIEWS: Readonly<Record<number, ViewName>> = {
  [RechargeTabType.GOLDVIVEW]: 'RechargeView', [RechargeTabType.MONTHCARD]: 'MonthCardView',
  [RechargeTabType.MEMBERSHIP_CARD]: 'MembershipCardView', [RechargeTabType.GIFTCION]: 'GiftCoinView',
};

/** Sells for money: to the recharge window, and to every offer of the game. */
export class RechargeViewModel extends ViewModel {
  /** Of the tab to open with; once it is open, the tab's `RechargeTabType`. */
  curIndex = 0;
  /** The tab that was meant: cards may come on sale before the window is open, and move its place. */
  targetTab: number | undefined;

  static getInst(): RechargeViewModel {
    return singleton(RechargeViewModel);
  }

  override init(): void {
    this.clearData();
  }

  /**
   * Buys for money; the goods come by push. A button that returns it orders once, however often it is tapped meanwhile. One that
   * shows another price than the one of "recharge_base" names it.
   */
  rechargeReqId(product: number | string, price = RechargeConfig.getRechargeByid(product)?.price ?? 0): Promise<void> {
    return user.rechargeModel.getRechGoldReq(Number(product), Number(price));
  }

  /** Buys for gift coins, once in the same way. */
  buyGiftCion(product: number | string): Promise<void> {
    return user.rechargeModel.useGiftCion(Number(product));
  }

  /** Buys an offer: with gift coins if it allows them and there are enough, else for money. */
  buyOffer(product: number | string): Promise<void> {
    return this.isForCoins(product) ? this.buyGiftCion(product) : this.rechargeReqId(product);
  }

  /** What the offer's button shows: `btn.showPrice(services.recharge.priceOf(pid))`. */
  priceOf(product: number | string): Price {
    const price = RechargeConfig.getRechargeByid(product)?.price ?? 0;
    return this.isForCoins(product) ? { k: GIFT_COIN, v: price } : { money: price };
  }

  isForCoins(product: number | string): boolean {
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

  @computed get btnTabDatas(): { id: number; name: string }[] {
    const running = services.activityView.getActivityList();
    const tabs = [
      { id: RechargeTabType.GOLDVIVEW, name: Text.diamonds },
      { id: RechargeTabType.MONTHCARD, name: Text.monthCards, activity: MONTH_CARDS },
      { id: RechargeTabType.MEMBERSHIP_CARD, name: Text.memberCards, activity: MEMBER_CARDS },
      { id: RechargeTabType.GIFTCION, name: Text.coins },
    ];
    return tabs
      .filter(({ activity }) => activity === undefined || running.includes(activity))
      .map(({ id, name }) => ({ id, name: i18n(name) }));
  }

  @computed get rechareTabReds(): { id: number; redFlag: boolean }[] {
    const running = services.activityView.getActivityList();
    return [
      { id: RechargeTabType.GOLDVIVEW, redFlag: false },
      { id: RechargeTabType.MONTHCARD, redFlag: running.includes(MONTH_CARDS) && services.monthCard.allCardRed },
      { id: RechargeTabType.MEMBERSHIP_CARD, redFlag: running.includes(MEMBER_CARDS) && services.membershipCard.memberAllRed },
    ];
  }

  @computed get hasAllRed(): boolean {
    return checkSystemOpenCondition(SYSTEM, false) && (services.monthCard.allCardRed || services.membershipCard.memberAllRed);
  }

  /** Opens the recharge window with a tab, or turns the open one to it. */
  jumpToView(tab: number = RechargeTabType.GOLDVIVEW): void {
    if (!user.rechargeAvaiable) return;
    const index = Math.max(0, this.btnTabDatas.findIndex(({ id }) => id === tab));
    if (!checkSystemOpenCondition(SYSTEM)) return;
    const view = raise('RechargeMainView');
    if (view) {
      view.selectView(index);
    } else {
      this.setTargetIndex(index);
      this.targetTab = tab;
      void openView('RechargeMainView');
    }
  }

  setTargetIndex(index: number): void {
    this.curIndex = index;
  }

  /** The view of the open tab. */
  get page(): BaseUiView | undefined {
    return VIEWS[this.curIndex] && viewOf(VIEWS[this.curIndex]);
  }

  changeView(tab: number): number {
    if (!VIEWS[tab]) return this.curIndex;
    if (tab !== this.curIndex) this.dealChangeView(this.curIndex, false);
    this.dealChangeView(tab);
    this.curIndex = tab;
    return tab;
  }

  /** Opens the view of a tab, or closes it. */
  dealChangeView(tab: number, open = true): boolean {
    const view = VIEWS[tab];
    if (!view) return false;
    if (!open) closeView(view);
    else if (!isOpenOrComing(view)) void openPage(view);
    return true;
  }

  /** What the first tab sells, the cheapest first. */
  getRechargeData(): RechargeTempVo[] | undefined {
    const { reChageList } = user.rechargeModel;
    return reChageList.length ? reChageList.filter(({ os }) => os).toSorted((a, b) => a.p - b.p) : undefined;
  }

  getIsMaxVipLv(level: number): boolean {
    return !RechargeConfig.getRechargeLimit(level + 1);
  }

  clearData(): void {
    this.curIndex = 0;
    this.targetTab = undefined;
  }
}
