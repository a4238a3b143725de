import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { isPrecious } from '../../ui/widgets/CostButton.ts';
import type { ListedGood } from './ShopViewModel.ts';

const Text = { buy: 552, soldOut: 2064, soldOutTip: 570 } as const;
const CART = 20007;

export interface ShopItemView extends Skins.ShopItemSkin {}

/** A good in the grid of a shop. */
export class ShopItemView extends ListRow<ListedGood> {
  constructor() {
    super();
    this.skinName = 'skins.ShopItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnBuy.addComponent(Click).trigger = () => this.#buy();
  }

  protected override dataChanged(): void {
    const { data: good } = this;
    if (!good) return;
    const { shop } = services;
    const { gid, c } = shop.parseGoods(good);
    const item = ItemConfig.getData(gid);
    this.grpIcon.show({ itemData: item, count: c, isClick: true });
    ColorUtils.setTextColorByQuality(this.labName, item?.name ?? '', item?.quality ?? 1);
    this.imgDiscount.source = good.discount ? `zhzt_img_${good.discount}zhe_png` : undefined;
    const remaining = shop.getPurchaseRemain(good, good.pageId);
    this.labLimit.text = i18n(shop.getLimitText(good.limittype) ?? 0, remaining, good.limitnum);
    const isLocked = !shop.isConditionUnlock(good);
    const isSoldOut = shop.isGoodsSoldOut(good, good.pageId);
    this.grpLock.visible = isLocked;
    // where, then how far: a number stays with its word
    this.labLock.text = shop.parseCondition(good).replace(' ', '\n');
    this.grpSold.visible = !isLocked && isSoldOut;
    const [first, second] = shop.getPrice(good);
    if (isSoldOut) this.btnBuy.showDone(i18n(Text.soldOut));
    else this.btnBuy.showLabel(i18n(Text.buy), isPrecious(first[0]));
    shop.setPrice(this.cost1, first);
    this.cost2.visible = this.cost2.inLayout = second !== undefined;
    if (second) shop.setPrice(this.cost2, second);
    this.imgNew.visible = good.isNew;
  }

  #buy() {
    const { data: good } = this;
    const { shop } = services;
    shop.setExcludPropRed(good.pageId, good);
    if (!shop.isConditionUnlock(good)) ToastUtils.showTipsDownToUp(shop.parseCondition(good));
    else if (shop.isGoodsSoldOut(good, good.pageId)) ToastUtils.show(Text.soldOutTip);
    else route(CART, { item: good, pageId: good.pageId });
  }
}
