/*
 * Sells a chapter merchant's goods until his time runs out. Opening stores the shop's id and fills
 * the list and the countdown; from then on observers follow the goods and the clock, and the view
 * closes itself when no time is left. Each row parses its good from the table's key and value
 * strings and checks the price against the bag, once for drawing and again on the tap.
 */
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import type { ExpeditionShopEntry } from './ExpeditionModel.ts';
import { ExpeditionViewModel } from './ExpeditionViewModel.ts';

const Text = { soldOut: 570, left: 2062, lacks: 2070 } as const;
const [SMALL, LARGE] = [18, 24];

export interface ExpediDiscShopView extends Skins.ExpediDiscountShopSkin {}

/** What a merchant sells cheaply while he stays in a chapter. */
@UIDef(['skins.ExpediDiscountShopSkin', 'skins.ExpediDisShopItemSkin'], Layer.UI_Popup_Top)
export class ExpediDiscShopView extends PopupView {
  #shop = 0;
  #list!: ListBind<ExpediDisShopItem>;

  protected override init(): void {
    super.init();
    this.#list = this.grpShop.addComponent(ListBind).initialize({
      render: ExpediDisShopItem, renderSkin: 'skins.ExpediDisShopItemSkin', layout: new HorizontalLayout({ gap: 25 }), arrowShow: true,
    });
  }

  override open(shop: number): void {
    super.open();
    this.#shop = shop;
    ExpeditionViewModel.getInst().setDisCShopClickState(shop);
    // The shop's id is a plain field, so setting it wakes no observer; both have to be called by
    // hand, after the id is stored.
    this.updateData();
    this.updateRemaT();
  }

  @observer protected updateData(): void {
    const goods = user.expedition.getSinShopDatas(this.#shop);
    // Copying reads the fields of each good inside the observer, so a change to one observable
    // field, such as the count left, is followed too. The list also receives new objects instead
    // of the shared ones.
    this.#list.setListData(goods.map((good) => ({ ...good })));
  }

  @observer protected updateRemaT(): void {
    // Read only to make the observer depend on it, so that the countdown goes on.
    void user.expedition.discShopT;
    // Before open has stored a shop there is no countdown, and without this guard the view could
    // close itself at once.
    if (!this.#shop) return;
    const left = user.expedition.getShopCountdown(this.#shop);
    if (left > 0) this.labRemaT.text = i18n(Text.left, DateUtils.getRemaTStr(left));
    else this.closeWidget();
  }
}

interface ExpediDisShopItem extends Skins.ExpediDisShopItemSkin {}

class ExpediDisShopItem extends ListRow<ExpeditionShopEntry> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnBuy.addComponent(Click).trigger = () => this.#buy();
  }

  protected override dataChanged(): void {
    const { confData: { sale, item, limitnum }, remaBuyN } = this.data;
    this.imgDiscount.visible = sale > 0;
    // The number is part of the picture's name: a sale of 5 gives zhzt_img_5zhe_png. At 0 the
    // picture is hidden and its source left alone.
    if (sale > 0) this.imgDiscount.source = `zhzt_img_${sale}zhe_png`;
    const { k, v } = keyValues.str2kv1(item);
    const itemData = ItemConfig.getData(k);
    this.grpIcon.show({ itemData, count: v, isBottom: false });
    this.labName.text = itemData?.name;
    this.labLimit.text = `${remaBuyN}/${limitnum}`;
    const isSoldOut = remaBuyN <= 0;
    const { k: cost, v: price } = this.#cost;
    // Only a sold out good stops taking taps. One that is too dear stays tappable, so that the tap
    // can tell what is lacking.
    UIUtils.setBtnTouchEnable(this.btnBuy, !isSoldOut);
    this.btnBuy.label = isSoldOut ? i18n(Text.soldOut) : BigNumUtils.format(price);
    // A sold out button shows words instead of a price, so its cost icon is emptied and its label
    // made smaller.
    this.btnBuy.setCostImg(isSoldOut ? '' : (ItemConfig.getData(cost)?.icon ?? ''));
    this.btnBuy.setLabSize(isSoldOut ? SMALL : LARGE);
    this.btnBuy.isShort = !isSoldOut && !this.#isAffordable;
  }

  /**
   * Parsed again at each use from the row's present data, so it cannot lag behind when the row is
   * given another good.
   */
  get #cost() {
    return keyValues.str2kv1(this.data.confData.cost);
  }

  get #isAffordable() {
    return BigNumUtils.isGreaterThanOrEqualTo(user.bag.getCount(this.#cost.k), this.#cost.v);
  }

  #buy() {
    const { shopid, id } = this.data.confData;
    // The bag is counted again at the tap, so what matters is what the player holds now, not how
    // the button was last drawn. The request names the good by shop and id.
    if (this.#isAffordable) return user.expedition.reqBuyShop(shopid, id);
    ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(this.#cost.k)?.name));
    return undefined;
  }
}
