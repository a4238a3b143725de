import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { closing } from '../../core/lostReplies.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { Good } from '../../inventory/shop/ShopConfig.ts';
import { showCost } from '../../ui/items/showCost.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';

const Text = { exchange: 528, bought: 1961, lacks: 2070, remaining: 2080 } as const;
const PER_DAY = 1;
const COUNT_SIZE = 22;

interface Offer {
  item: Good;
  pageId: number;
  count: number;
}

export interface RecruitBuyTipView extends Skins.RecruitBuyTipViewSkin {}

/** Offers the tickets that a recruit lacks. */
@UIDef('skins.RecruitBuyTipViewSkin', 'UI_Popup_Top')
export class RecruitBuyTipView extends PopupView {
  #offer: Offer | undefined;

  protected override init(): void {
    super.init();
    this.btnBuy.addComponent(Click).trigger = () => this.#buy();
  }

  override open(offer: Offer): void {
    super.open();
    this.#offer = offer;
    const { item: good, pageId, count } = offer;
    const { shop } = services;
    const [[money]] = shop.getPrice(good);
    const item = ItemConfig.getData(shop.parseGoods(good).gid);
    this.icon.updatData({ itemData: item, count, textSize: COUNT_SIZE });
    this.labLimit.visible = good.limittype === PER_DAY;
    this.labLimit.textFlow = tr1(Text.remaining, '#E4E4E4', shop.getPurchaseRemain(good, pageId));
    this.labExchange.text = i18n(Text.exchange, ItemConfig.getData(money)?.name, count, item?.name);
    this.drawCost();
  }

  @observer protected drawCost(): void {
    if (!this.#offer) return;
    const { item: good, count } = this.#offer;
    const [price] = services.shop.getPrice(good);
    this.btnBuy.isOff = !showCost(this.cost, { k: price[0], v: services.shop.computePrice(count, price) });
  }

  async #buy() {
    const { item: good, pageId, count } = this.#offer!;
    const lacking = services.shop.getPrice(good).find(([id, each]) => !CommonUtils.computedGoods(id, each * count));
    if (lacking) {
      ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(lacking[0])?.name));
      return;
    }
    await closing('RecruitBuyTipView', services.shop.purchase(pageId, good.index, count));
    ToastUtils.show(Text.bought);
  }
}
