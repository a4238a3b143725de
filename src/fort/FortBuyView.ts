import type { Good } from '../inventory/shop/ShopConfig.ts';
import { i18n, tr1 } from '../core/i18n.ts';
import { ItemConfig } from '../core/items/ItemConfig.ts';
import { closing } from '../core/lostReplies.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { BigNumUtils } from '../core/values/BigNumUtils.ts';
import { TextColor } from '../core/values/TextColor.ts';
import { observer } from '../engine/state.ts';
import { App } from '../framework/App.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import { CommonUtils } from '../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { Layer } from '../ui/views/Layer.ts';
import { UIView } from '../ui/views/UIView.ts';

export interface FortBuyArgs {
  item: Good;
  pageId: number;
  /** What was bought is used at once. */
  canUse?: boolean;
  isClose?: boolean;
  /** The goods float up. */
  showOb?: boolean;
}

const Text = { cost: 250, buy: 552, how: 1641, usedUp: 1959, done: 1961, lacks: 2070, limit: 2080 } as const;
const COLOUR = { enough: 5_495_924, lacking: 16_005_177 };
const DAILY = 1;
const NO_LIMIT = -1;
const SIZE = 22;
/** The button makes room for the line about the limit. */
const BUTTON_BOTTOM = { plain: 46, limited: 28 };

export interface FortBuyView extends Skins.FortBuyViewSkin {}

/** Buys one good, as many as are wanted. */
@UIDef('skins.FortBuyViewSkin', Layer.UI_Popup_Top)
export class FortBuyView extends UIView {
  #args: FortBuyArgs | undefined;

  override hasShade(): boolean {
    return true;
  }

  override open(args: FortBuyArgs): void {
    super.open();
    this.#args = args;
    this.#showChooserButtons(false);
    this.updateView();
    this.maxMin.changeNum(1);
  }

  override close(): void {
    this.#showChooserButtons(true);
    this.#args = undefined;
    super.close();
  }

  protected override init(): void {
    this.labDes.text = i18n(Text.how);
    this.btnBuy.label = i18n(Text.buy);
    this.btnBuy.addComponent(Click).trigger = () => this.#buy();
    this.maxMin.onChange = () => this.#showPrice();
    const { maxMin } = this;
    const steps = [
      [this.btnMin, () => maxMin.min], [this.btnMinus, () => maxMin.getInput() - 1],
      [this.btnPlus, () => maxMin.getInput() + 1], [this.btnMax, () => maxMin.max],
    ] as const;
    for (const [button, count] of steps) {
      button.taps = 'shot';
      button.addComponent(Click).trigger = () => {
        maxMin.changeNum(count());
        if (this.#remaining === 0) ToastUtils.show(Text.usedUp);
      };
    }
  }

  @observer protected updateView(): void {
    if (!this.#args) return;
    const { item } = this.#args;
    const { shop } = services;
    const remaining = this.#remaining;
    this.grpIcon.show({ itemData: ItemConfig.getData(shop.parseGoods(item).gid), textSize: SIZE });
    const isLimited = item.limittype === DAILY;
    this.labLimit.textFlow = isLimited ? tr1(Text.limit, TextColor._GREEN, remaining) : [];
    this.btnBuy.bottom = isLimited ? BUTTON_BOTTOM.limited : BUTTON_BOTTOM.plain;
    this.maxMin.max = services.shopLimit.getBatchNum(item, remaining);
    this.maxMin.min = remaining === 0 ? 0 : 1;
    this.maxMin.changeNum(this.maxMin.getInput());
  }

  get #remaining() {
    return this.#args ? services.shop.getPurchaseRemain(this.#args.item, this.#args.pageId) : NO_LIMIT;
  }

  #showPrice() {
    if (!this.#args) return;
    const [price] = services.shop.getPrice(this.#args.item);
    const total = services.shop.computePrice(this.maxMin.getInput(), price);
    const owned = user.bag.getCount(price[0]);
    const isEnough = BigNumUtils.isGreaterThanOrEqualTo(owned, total);
    const colour = isEnough ? COLOUR.enough : COLOUR.lacking;
    this.btnBuy.isOff = this.#remaining === 0 || !isEnough;
    this.cost.icon = ItemConfig.getData(price[0])?.icon ?? '';
    this.cost.setTextFlow(tr1(Text.cost, colour, BigNumUtils.format(owned), BigNumUtils.format(total)));
  }

  #buy() {
    const count = this.maxMin.getInput();
    if (!(count > 0)) {
      if (this.#remaining === 0) ToastUtils.show(Text.usedUp);
      return undefined;
    }
    const lacking = services.shop.getPrice(this.#args!.item).find(([id, each]) => !CommonUtils.computedGoods(id, each * count));
    if (!lacking) return this.#purchase(this.#args!, count);
    ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(lacking[0])?.name ?? ''));
    return undefined;
  }

  /** Only what was really bought is reported and used. */
  async #purchase({ item, pageId, canUse, isClose, showOb = false }: FortBuyArgs, count: number) {
    const request = services.shop.purchase(pageId, item.index, count, showOb);
    await (isClose || canUse ? closing('FortBuyView', request) : request);
    if (isClose) {
      if (!showOb) ToastUtils.show(Text.done);
    } else if (canUse) {
      await App.TimerMgr.nextFrame();
      await user.bag.useItemRequest(services.shop.parseGoods(item).gid, count);
    }
  }

  #showChooserButtons(flag: boolean) {
    const { btnMax, btnMin, btnMinus, btnPlus } = this.maxMin;
    for (const button of [btnMax, btnMin, btnMinus, btnPlus]) button.visible = flag;
  }
}
