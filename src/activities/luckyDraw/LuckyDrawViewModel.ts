/*
 * Turns the hits of a lucky draw into a place for the wheel to stop, and holds back what was won
 * until it may be shown. A draw is checked against its price before user.luckyDraw is asked for
 * it. Hits and awards come in together through setHlAndOb, which tells listeners by an event;
 * stopSlot and getFinalRotation work from the stored hits, and showFinalReward releases the held
 * awards. The shop's goods and currency and the red dots of the tabs are also worked out here.
 */
import { action, computed, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { type Pair, ShopConfig } from '../../inventory/shop/ShopConfig.ts';
import type { ListedGood } from '../../inventory/shop/ShopViewModel.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { heldAwards } from '../framework/heldAwards.ts';
import { LuckyDrawConfig, POOL_SLOT } from './LuckyDrawConfig.ts';

const SYSTEM = 56;
const DISCOUNT = 10018;
const SHOP = 10001;
const Text = { wheel: 7102, shop: 7103, lacking: 7104 } as const;
/** How the wheel ends: a pointer has turned, or the wheel itself below a pointer at its top. */
export const SpinStyle = { pointer: 1, wheel: 2 } as const;
export const LuckyTab = { wheel: 0, shop: 1 } as const;

/** What the wheel's page shows, and what it has won but not yet shown. */
export class LuckyDrawViewModel extends ViewModel {
  readonly tweenType = SpinStyle.wheel;
  isSkipTween = false;
  /** Slots that the last draw has hit, in their order. */
  hl: readonly number[] = [];
  @observable accessor _addRed = false;
  readonly #won = heldAwards();

  static getInst(): LuckyDrawViewModel {
    return singleton(LuckyDrawViewModel);
  }

  override init(): void {
    this.isSkipTween = false;
  }

  get isOpen(): boolean {
    return user.luckyDraw.isOpen;
  }

  get btnTabDatas() {
    return CommonUtils.newTabData(Object.values(LuckyTab), [Text.wheel, Text.shop].map((text) => i18n(text)));
  }

  get btnTabReds() {
    return CommonUtils.newRedTabData(Object.values(LuckyTab), [false, this.addRed]);
  }

  /**
   * The hits replace those of the draw before, while the awards join the ones still held. Both are
   * stored before the event goes out, so a listener can read stopSlot at once.
   */
  setHlAndOb(hits: readonly number[], awards: AwardEntry[]): void {
    this.hl = hits;
    this.#won.add(awards);
    EventMgr.inst.event(GameEvent.LUCKYDRAW_ITEM_TAP);
  }

  /** The slot where the wheel stops: a share of the pool before anything else. */
  get stopSlot(): number | undefined {
    // Without a pool slot the last hit decides, so [3, 6] stops at 6; no hits give undefined.
    return this.hl.find((id) => LuckyDrawConfig.getLuckDrawVo(id)?.type === POOL_SLOT) ?? this.hl.at(-1);
  }

  /**
   * Turns to the middle of the stop slot, with slots numbered from 1. For slot 8 of 10 a part is
   * 36 degrees: the pointer goes to 7 * 36 + 18 = 270, the wheel to 360 - (288 - 18) = 90.
   */
  getFinalRotation(slots: number, style: number): number {
    const { stopSlot } = this;
    if (stopSlot === undefined) return 0;
    const part = 360 / slots;
    return style === SpinStyle.pointer ? (stopSlot - 1) * part + part / 2 : 360 - (stopSlot * part - part / 2);
  }

  showFinalReward(): void {
    this.#won.release();
  }

  /**
   * Only a count of 1 gets the single price; any other count gets the price of ten.
   */
  getCostByNum(count: number, isDiscount = false): KeyValue {
    if (isDiscount) return LuckyDrawConfig.amount(count === 1 ? 'discountOnceCost' : 'discountTenCost');
    return LuckyDrawConfig.amount(count === 1 ? 'drawOnceCost' : 'drawTenCost');
  }

  async luckDraw(count: number, isDiscount: boolean): Promise<void> {
    const { k, v } = this.getCostByNum(count, isDiscount);
    if (CommonUtils.computedGoods(k, v)) await user.luckyDraw.luckDraw(count);
    else ToastUtils.show(Text.lacking);
  }

  /** What can be bought comes first. */
  get shopShowList(): ListedGood[] {
    const page = ShopConfig.getPage(SHOP);
    const { shop } = services;
    const goods = page ? shop.getShopItems(page) : [];
    // Works on copies, so isNew is cleared for this list alone. Goods of equal rank keep the order
    // in which the shop gave them.
    return goods.map((good) => ({ ...good, isNew: false })).toSorted((a, b) => shop.setExchangSort(a) - shop.setExchangSort(b));
  }

  /** What the shop takes; nothing while it sells nothing. */
  get currency(): number | undefined {
    const [good] = this.shopShowList;
    // Goes by the first good after sorting; an empty list leads to an empty price and so to
    // undefined.
    const [price] = good ? services.shop.getPrice(good) : ([] as Pair[]);
    return price?.[0];
  }

  @action setAddRed(isRed: boolean): void {
    this._addRed = isRed;
  }

  @computed get addRed(): boolean {
    return this._addRed;
  }

  @computed get isShowRed(): boolean {
    return this._addRed;
  }

  @computed get luckDrawDisRed(): boolean {
    // The activity is looked at only once the system is open.
    return checkSystemOpenCondition(SYSTEM, false) && user.activity.models[DISCOUNT].isReady;
  }
}
