/*
 * Shows the goods on offer on shelves, with the time until they change and the time until the
 * activity ends. Goods and times are drawn by separate observed methods, so the countdown in rt
 * needn't redraw the goods. A tap goes one of two ways, decided by the form of the price: an item
 * price leads to the buying dialog with all that are left as its maximum, a product goes through
 * the activity model's own purchase. Bought amounts come back in the model's data and redraw the
 * cells.
 */
import '../../ui/events/skinClasses.ts';
import { htmlParser, i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { GoodsCell, shelves } from '../../ui/events/GoodsCell.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { Money } from '../../ui/screen/Money.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { ClosesWithActivity } from '../framework/ClosesWithActivity.ts';
import { untilEnd } from '../framework/rows.ts';
import type { SupplyGoods } from './MysterySupplyModel.ts';
import { MysterySupplyViewModel } from './MysterySupplyViewModel.ts';

const Text = { soldOut: 570, limit: 2095, renewal: 8610, end: 8611, discount: 2098 } as const;
const COLOUR = { some: '#E3D7BB', none: '#F0806C' };
const BUY_ITEM = 20020;
/** Gold, gift coins, diamonds: he takes them all. */
const MONEY = [2, 21, 1];
/** Beside the title there is so much room for each. */
const MONEY_WIDTH = 136;

export interface MysterySupplyView extends Skins.MysterySupplyViewSkin {}

/** A dealer's van at night: today's goods, gone tomorrow. */
@UIDef(['skins.MysterySupplyViewSkin', 'skins.GoodsCellSkin'], Layer.UI_Popup_Top)
export class MysterySupplyView extends UIView {
  readonly #model = MysterySupplyViewModel.getInst();
  #list!: ListBind<GoodsCell>;

  override hasShade(): boolean {
    return true;
  }

  override fillsScreen(): boolean {
    return true;
  }

  protected override init(): void {
    super.init();
    this.addComponent(ClosesWithActivity).activity = this.#model.activityId;
    this.closesBy(this.closeBtn);
    for (const id of MONEY) this.grpMoney.addChild(Object.assign(new Money(id), { width: MONEY_WIDTH }));
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: GoodsCell, layout: shelves(), tileDist: 1, arrowShow: true });
  }

  @observer protected drawGoods(): void {
    this.#list.setListData(this.#model.cnf.map((goods) => this.#cellOf(goods)));
  }

  @observer protected drawTimes(): void {
    const { data } = this.#model.getModel();
    this.labelTime1.textFlow = tr1(Text.renewal, DateUtils.getFormatBySecond7(this.#model.rt));
    // A missing or negative rs counts as 0, and the line is then hidden unless the activity is
    // closed.
    const left = Math.max(0, data?.rs ?? 0);
    this.labelTime2.textFlow = tr1(Text.end, DateUtils.getFormatBySecond7(left));
    // one that runs without an end
    this.labelTime2.visible = left > 0 || this.#model.isClose;
  }

  #cellOf(goods: SupplyGoods): CommRowData {
    const { idx, item: [award], pri, lim, dis = 0 } = goods;
    // With lim 5 and 2 bought, 3 are left; goods without an entry in hb still have their whole
    // limit. The tap handler below uses this same number, as it was when the cell was drawn.
    const left = lim - (this.#model.hb[idx] ?? 0);
    // A price such as "1:50" names an item and an amount. Without a colon the string is a product,
    // and its price comes from the recharge service.
    const isProduct = !pri.includes(':');
    return untilEnd(this.#model, {
      title: ItemConfig.getData(award.k)?.name ?? '', awards: [award], tag: dis > 0 ? i18n(Text.discount, dis) : undefined,
      flow: htmlParser(i18n(Text.limit, left > 0 ? COLOUR.some : COLOUR.none, left, lim)),
      state: left > 0 ? RewardState.NOTATTAIN : RewardState.NOGOODS,
      price: isProduct ? services.recharge.priceOf(pri) : keyValues.str2kv1(pri),
      onTap: () => {
        // Checked before either way of buying, so #buy can count on a maximum of at least 1.
        if (left <= 0) return ToastUtils.show(Text.soldOut);
        return isProduct ? this.#buyProduct(goods) : this.#buy(goods, left);
      },
    });
  }

  /** One at a time. Gift coins are spent at once, so that they are asked for; a payment asks by itself. */
  #buyProduct({ item: [award], pri }: SupplyGoods): unknown {
    const price = services.recharge.priceOf(pri);
    const buy = () => this.#model.getModel().buy(pri);
    // A price with an item key k goes on to the dialog below; any other starts the purchase
    // directly.
    if (typeof price !== 'object' || !('k' in price)) return buy();
    return route(BUY_ITEM, { itemId: award.k, onceBuyNum: award.v, costId: price.k, price: price.v, maxCount: 1, buyCallFunc: buy });
  }

  #buy({ idx, item: [award], pri }: SupplyGoods, left: number): void {
    const { k, v } = keyValues.str2kv1(pri);
    route(BUY_ITEM, {
      itemId: award.k, onceBuyNum: award.v, costId: k, price: v, maxCount: left,
      // The dialog hands over the chosen count: at 50 apiece, 3 need 150 of item k. If
      // computedGoods refuses that amount, no request is sent.
      buyCallFunc: (count: number) => (CommonUtils.computedGoods(k, count * Number(v)) ? this.#model.buyGift(idx, count) : undefined),
    });
  }
}
