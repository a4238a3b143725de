import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { observer } from '../../engine/state.ts';
import { takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { priceColour } from '../../ui/items/showCost.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { RichStarViewModel } from './RichStarViewModel.ts';

const Text = { cancel: 3, buy: 1691, price: 1690, bought: 1687, left: 1688 } as const;

export interface RichStarExchangeView extends Skins.RichStarExchangeViewSkin {}

/** How many throws to buy? */
@UIDef('skins.RichStarExchangeViewSkin', 'UI_Popup_Top')
export class RichStarExchangeView extends PopupView {
  readonly #model = RichStarViewModel.getInst();

  protected override init(): void {
    super.init();
    this.cost.setDes(i18n(Text.price));
    this.btnCancel.showLabel(i18n(Text.cancel), false);
    this.closesBy(this.btnCancel);
    this.btnUse.showLabel(i18n(Text.buy));
    this.btnUse.onclick = () => this.#model.buyNormalNum(this.maxMin.getInput());
    takeTurns(this.btnUse, this.btnCancel);
    this.maxMin.onChange = () => this.#showPrice();
  }

  override open({ defaultnum = 1 }: { defaultnum?: number } = {}): void {
    super.open();
    this.maxMin.max = this.#model.canExChangeCount;
    this.maxMin.changeNum(defaultnum);
  }

  override destroy(): void {
    this.maxMin.onChange = undefined;
    super.destroy();
  }

  @observer protected drawLimits(): void {
    const { canExChangeCount, record } = this.#model;
    this.curValueTxt.textFlow = tr1(Text.bought, record?.hbn ?? 0);
    this.lessTimesTxt.textFlow = tr1(Text.left, canExChangeCount);
    this.maxMin.max = canExChangeCount;
    this.#showPrice();
  }

  #showPrice() {
    if (!this.#model.settings) return;
    const { k, v } = this.#model.computerNeedCost(this.maxMin.getInput());
    this.cost.icon = ItemConfig.getData(k)?.icon ?? '';
    this.cost.setContent(BigNumUtils.format(v), undefined, priceColour({ k, v }));
  }
}
