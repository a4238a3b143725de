import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { closing } from '../../core/lostReplies.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { Click, takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { CROSS_SERVER, type MineWar, OWN_SERVER } from './wars.ts';

const Text = { owned: 667, left: 668, cost: 669, cancel: 3, confirm: 4, noneLeft: 665, notEnough: 22 } as const;
const TOKENS = 0;
const SKIN = 'skins.MineWarShopViewSkin';

interface Goods {
  titileStr: string;
  lbTip: string;
  /** 0: mining tokens, 1: free signs. */
  type: 0 | 1;
  id: number;
  count: string;
}

export interface MineWarShopView extends Skins.MineWarShopViewSkin {}

/** Sells mining tokens or free signs, each at its own step of the price. */
@UIDef(SKIN, Layer.UI_Popup_Top)
export class MineWarShopView extends PopupView {
  readonly war: MineWar = CROSS_SERVER;
  price = 0;
  costId = 0;
  #goods: Goods | undefined;

  protected override init(): void {
    super.init();
    this.lbHasDes.text = i18n(Text.owned);
    this.lbDes.text = i18n(Text.cost);
    this.btnCancel.label = i18n(Text.cancel);
    this.closesBy(this.btnCancel);
    this.btnSure.label = i18n(Text.confirm);
    this.btnSure.addComponent(Click).trigger = () => this.commit();
    takeTurns(this.btnSure, this.btnCancel);
    this.maxMin.onChange = () => this.updatePrice();
  }

  override open(goods: Goods): void {
    super.open(goods);
    this.#goods = goods;
    const { id, count, titileStr, lbTip } = goods;
    const { icon = '', name = '' } = ItemConfig.getData(id) ?? {};
    this.setTitle(titileStr);
    this.cost1.icon = icon;
    this.cost1.setContent(BigNumUtils.format(count), 22, TextColor.GRAY);
    this.lbTip.text = lbTip;
    const { left } = this.#offer(goods);
    this.lbNum.text = i18n(Text.left, name, left);
    this.maxMin.max = left || 1;
    this.maxMin.changeNum(1);
  }

  override close(): void {
    super.close();
    this.#goods = undefined;
  }

  override destroy(): void {
    this.maxMin.onChange = undefined;
    this.#goods = undefined;
    super.destroy();
  }

  updatePrice(): void {
    if (!this.#goods) return;
    const { prices, bought, sum } = this.#offer(this.#goods);
    const next = Math.min(bought, prices.length - 1);
    this.costId = keyValues.toPair(prices[next]).k;
    this.price = sum(this.maxMin.getInput(), next);
    const canPay = BigNumUtils.isGreaterThanOrEqualTo(user.bag.getCount(this.costId), this.price);
    this.cost2.icon = ItemConfig.getData(this.costId)?.icon ?? '';
    this.cost2.setContent(BigNumUtils.format(this.price), 22, canPay ? TextColor.GRAY : TextColor.RED);
  }

  commit(): Promise<void> | undefined {
    const goods = this.#goods;
    const count = this.maxMin.getInput();
    if (!goods || !(count > 0)) return undefined;
    const { left, buy } = this.#offer(goods);
    if (left <= 0) ToastUtils.showTipsDownToUp(i18n(Text.noneLeft));
    else if (!ItemUtils.isEnough(this.costId, this.price)) ToastUtils.showTipsDownToUp(i18n(Text.notEnough));
    else return closing(this.war.views.shop, buy(count));
    return undefined;
  }

  /** What is sold: the prices of a day, how many were bought, and how to buy more. */
  #offer({ type }: Goods) {
    const { config, buyMine, buyPlate } = user[this.war.store];
    const { utils, shopMiningReq, shopWarFreeReq } = services[this.war.service];
    const offer = type === TOKENS
      ? { prices: config.miningPrices, bought: buyMine, sum: utils.getMiningMoney, buy: shopMiningReq }
      : { prices: config.warFreePrices, bought: buyPlate, sum: utils.getWarFreeMoney, buy: shopWarFreeReq };
    return { ...offer, left: Math.max(0, offer.prices.length - offer.bought) };
  }
}

/** The same on the player's own server. */
@UIDef(SKIN, Layer.UI_Popup_Top)
export class LocalMineWarShopView extends MineWarShopView {
  override readonly war = OWN_SERVER;
}
