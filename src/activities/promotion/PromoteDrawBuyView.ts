import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { showCost } from '../../ui/items/showCost.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { PromoteViewModel } from './PromoteViewModel.ts';

interface Exchange {
  /** For one of what draws cost. */
  cost: KeyValue;
  get: KeyValue;
  count: number;
}

const Text = { buy: 552, left: 2080, exchange: 528 } as const;
const PALE = '#E4E4E4';

export interface PromoteDrawBuyView extends Skins.PromoteDrawBuyViewSkin {}

/** Something else pays the draws that the player can't. */
@UIDef('skins.PromoteDrawBuyViewSkin', 'UI_Popup_Top')
export class PromoteDrawBuyView extends PopupView {
  #exchange: Exchange | undefined;

  protected override init(): void {
    super.init();
    this.btn.showLabel(i18n(Text.buy));
    this.btn.onclick = () => this.#commit();
  }

  override open(exchange: Exchange): void {
    super.open();
    this.#exchange = exchange;
    this.drawExchange();
  }

  @observer protected drawExchange(): void {
    const { exchangeLessTimes } = PromoteViewModel.getInst();
    if (!this.#exchange) return;
    const { cost: { k, v }, get, count } = this.#exchange;
    const item = ItemConfig.getData(get.k);
    this.icon.show({ itemData: item, count, isBottom: true });
    this.labLeft.textFlow = tr1(Text.left, PALE, exchangeLessTimes);
    this.btn.isOff = !showCost(this.cost, { k, v: v * count });
    this.labExchange.text = i18n(Text.exchange, ItemConfig.getData(k)?.name, count, item?.name);
  }

  #commit() {
    const { cost: { k, v }, count } = this.#exchange!;
    return CommonUtils.computedGoods(k, v * count) ? PromoteViewModel.getInst().exchange(count) : undefined;
  }
}
