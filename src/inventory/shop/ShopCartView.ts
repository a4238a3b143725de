import { observableRef } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { closing } from '../../core/lostReplies.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { observer } from '../../engine/state.ts';
import { holdsUp } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { nameOf } from '../../ui/icons/CommIcon.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ShopLimit } from './goods.ts';
import type { Good } from './ShopConfig.ts';

const Text = { held: 401, buy: 552, lacks: 2070 } as const;

export interface ShopCartView extends Skins.ShopCartSkin {}

/** How many of a good? */
@UIDef('skins.ShopCartSkin', 'UI_Popup_Top')
export class ShopCartView extends PopupView {
  @observableRef accessor good: Good | undefined = undefined;
  #page = 0;

  protected override init(): void {
    super.init();
    this.btnBuy.label = i18n(Text.buy);
    this.btnBuy.onclick = () => this.#confirm();
    holdsUp(this.btnBuy, this.maxMin);
    this.maxMin.onChange = () => this.#showTotals();
  }

  override open({ item: good, pageId }: { item: Good; pageId: number }): void {
    super.open();
    this.#page = pageId;
    this.good = good;
    const { gid, c } = services.shop.parseGoods(good);
    const item = ItemConfig.getData(gid);
    this.thing.show(item?.icon);
    ColorUtils.setTextColorByQuality(this.labName, nameOf(item, c), item?.quality ?? 1);
    this.labDes.text = item?.desc ?? '';
    this.drawStock();
    this.maxMin.changeNum(1);
  }

  /** What the last purchase has brought and left may come late, when the next one is being chosen. */
  @observer protected drawStock(): void {
    const { good } = this;
    if (!good) return;
    const { shop } = services;
    this.labCount.text = i18n(Text.held) + BigNumUtils.format(user.bag.getCount(shop.parseGoods(good).gid));
    const remaining = shop.getPurchaseRemain(good, this.#page);
    this.labLimit.text = ShopLimit.getPurchaseLimitTip(good.limittype, remaining);
    const [[money, each]] = shop.getPrice(good);
    const affordable = Math.max(Math.floor(Number(user.bag.getCount(money)) / each), 1);
    this.maxMin.max = Math.min(ShopLimit.getBatchNum(good, remaining), affordable);
    this.maxMin.changeNum(this.maxMin.getInput());
  }

  override destroy(): void {
    this.maxMin.onChange = undefined;
    super.destroy();
  }

  #showTotals() {
    const { good } = this;
    if (!good) return;
    const { shop } = services;
    const totals = shop.getPrice(good).map((pair) => [pair[0], shop.computePrice(this.maxMin.getInput(), pair)] as const);
    const [first, second] = totals;
    shop.setPrice(this.cost1, first);
    this.cost2.visible = this.cost2.inLayout = second !== undefined;
    if (second) shop.setPrice(this.cost2, second);
    this.btnBuy.isOff = shop.isGoodsSoldOut(good, this.#page) || !totals.every(([id, count]) => ItemUtils.isEnough(id, count));
  }

  #confirm() {
    const { good } = this;
    const count = this.maxMin.getInput();
    if (!good || !(count > 0)) return undefined;
    const lacking = services.shop.getPrice(good).find(([id, each]) => !CommonUtils.computedGoods(id, each * count));
    if (!lacking) return closing('ShopCartView', services.shop.purchase(this.#page, good.index, count));
    this.closeWidget();
    ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(lacking[0])?.name ?? ''));
    return undefined;
  }
}
