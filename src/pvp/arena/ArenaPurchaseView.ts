import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { closing } from '../../core/lostReplies.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { observer } from '../../engine/state.ts';
import { Click, takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { priceColour } from '../../ui/items/showCost.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { ArenaViewModel } from './ArenaViewModel.ts';

const Text = { cancel: 3, bought: 1687, remain: 1688, hint: 1689, cost: 1690, buy: 1691 } as const;

export interface ArenaPurchaseView extends Skins.ArenaPurchaseSkin {}

/** How many more fights in the arena to buy? */
@UIDef('skins.ArenaPurchaseSkin', Layer.UI_Popup_Top)
export class ArenaPurchaseView extends PopupView {
  readonly #rules = ArenaViewModel.getInst();

  protected override init(): void {
    super.init();
    this.labT3.text = i18n(Text.hint);
    this.cost.setDes(i18n(Text.cost));
    this.btnCancel.label = i18n(Text.cancel);
    this.closesBy(this.btnCancel);
    this.btnUse.label = i18n(Text.buy);
    this.btnUse.addComponent(Click).trigger = () => this.#buy();
    takeTurns(this.btnUse, this.btnCancel);
    this.maxMin.onChange = () => this.#showPrice();
  }

  override open(): void {
    super.open();
    this.maxMin.changeNum(1);
  }

  override destroy(): void {
    this.maxMin.onChange = undefined;
    super.destroy();
  }

  @observer protected update(): void {
    const { purchaseRemain } = this.#rules;
    this.labT1.textFlow = tr1(Text.bought, user.arena.arenaInfo?.buyCount ?? 0);
    this.labT2.textFlow = tr1(Text.remain, Math.max(0, purchaseRemain));
    this.maxMin.max = Math.max(0, purchaseRemain);
    // what was chosen before may be more than is left by now
    this.maxMin.changeNum(this.maxMin.getInput());
  }

  #showPrice() {
    const { k, v } = this.#rules.purchaseCost(this.maxMin.getInput());
    this.cost.icon = ItemConfig.getData(k)?.icon ?? '';
    this.cost.setContent(BigNumUtils.format(v), undefined, priceColour({ k, v }));
  }

  #buy() {
    const count = Math.min(this.maxMin.getInput(), Math.max(0, this.#rules.purchaseRemain));
    const { k, v } = this.#rules.purchaseCost(count);
    if (CommonUtils.computedGoods(k, v)) return closing('ArenaPurchaseView', user.arena.purchaseChallenge(count));
    this.closeWidget();
    return undefined;
  }
}
