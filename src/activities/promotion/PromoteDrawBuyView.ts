import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { showCost } from '../../ui/items/showCost.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { PromoteViewModel } from './PromoteViewModel.ts';

interface Exchange {
  /** For one of what draws cost. */
  cost: KeyValue;
  get: KeyValue;
  count: number;
}

const Text = { buy: 552, left: 2080, exchange: 528, lacks: 2070 } as const;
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
    if (CommonUtils.computedGoods(k, v * count, false)) return PromoteViewModel.getInst().exchange(count);
    // the grey button says why, and leads nowhere
    return ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(k)?.name));
  }
}
