import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { closing } from '../../core/lostReplies.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { user } from '../../core/user.ts';
import { holdsUp } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { nameOf } from '../icons/CommIcon.ts';
import { priceColour } from '../items/showCost.ts';
import { DiscountCostItem } from './DiscountCostItem.ts';
import { PopupView } from './PopupView.ts';
import { computerPrice, type Discount } from './price.ts';

export interface BuyItemArgs extends Discount {
  itemId: number;
  /** How much of the item a unit is. */
  onceBuyNum?: number;
  costId: number;
  /** An event lowers the price to `disPrice`. */
  disActId?: number;
  disPrice?: number;
  maxCount?: number;
  initCount?: number;
  /** The thing with its name and no more. */
  isTips?: boolean;
  title?: string;
  limDes?: string;
  buyCallFunc?: (count: number) => unknown;
}

const Text = { title: 554, shortTitle: 2, buy: 552, owned: 2031 } as const;
const MOST = 100;

export interface CommonBuyItemView extends Skins.CommonBuyItemSkin {}

/** How many to buy? The feature that asks sends the request. */
@UIDef('skins.CommonBuyItemSkin', 'UI_Popup_Top')
export class CommonBuyItemView extends PopupView {
  #args: BuyItemArgs | undefined;
  #cost: DiscountCostItem | undefined;

  computerPrice(count: number, price = this.#args?.price ?? 0): number {
    return computerPrice(count, { ...this.#args, price });
  }

  protected override init(): void {
    super.init();
    this.#cost = this.grpCost.addChild(new DiscountCostItem());
    this.maxMin.onChange = () => this.#showPrice();
    this.btnBuy.label = i18n(Text.buy);
    this.btnBuy.onclick = () => closing('CommonBuyItemView', this.#args?.buyCallFunc?.(this.maxMin.getInput()));
    holdsUp(this.btnBuy, this.maxMin);
  }

  override open(args: BuyItemArgs): void {
    super.open();
    this.#args = args;
    const { itemId, onceBuyNum = 1, maxCount, initCount, isTips = false, title, limDes = '' } = args;
    const item = ItemConfig.getData(itemId);
    this.setTitle(title ?? i18n(isTips ? Text.shortTitle : Text.title));
    for (const part of [this.labC1, this.labDesc]) part.visible = part.inLayout = !isTips;
    this.thing.show(item?.icon);
    this.labDesc.text = item?.desc;
    this.labC1.textFlow = tr1(Text.owned, TextColor._GRAY, BigNumUtils.format(user.bag.getCount(itemId)));
    ColorUtils.setTextColorByQuality(this.labName, nameOf(item, onceBuyNum), item?.quality ?? 1);
    this.labLimDes.text = limDes;
    this.maxMin.max = maxCount || MOST;
    this.maxMin.changeNum(initCount || 1);
  }

  override close(): void {
    super.close();
    this.#args = undefined;
  }

  override destroy(): void {
    this.maxMin.onChange = undefined;
    this.#cost?.removeSelf();
    super.destroy();
  }

  #showPrice() {
    const { costId, disActId, disPrice } = this.#args ?? {};
    if (costId === undefined) return;
    const count = this.maxMin.getInput();
    const newCost = disActId ? { k: costId, v: this.computerPrice(count, disPrice) } : undefined;
    const cost = { k: costId, v: this.computerPrice(count) };
    this.#cost?.updateData(cost, undefined, priceColour(newCost ?? cost), undefined, undefined, newCost);
  }
}
