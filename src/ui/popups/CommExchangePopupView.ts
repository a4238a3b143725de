import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { closing } from '../../core/lostReplies.ts';
import { QualityColor } from '../../core/values/QualityColor.ts';
import { user } from '../../core/user.ts';
import { holdsUp } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIcon } from '../icons/CommIcon.ts';
import { PopupView } from './PopupView.ts';

export interface ExchangeArgs {
  /** What one exchange takes. */
  cost: AwardEntry;
  /** What it gives. */
  ei: AwardEntry;
  /** How many are left. */
  remaC: number;
  okCallBack?: (count: number) => unknown;
  closeCallBack?: () => unknown;
}

const Text = { exchange: 8, left: 1620, heldOfCost: 1625 } as const;
const COST_ICON = { at: 2, place: { x: 146, y: 142 } };
const GAIN_ICON = { at: 3, place: { x: 420, y: 140 } };

export interface CommExchangePopupView extends Skins.CommExchangePopupViewSkin {}

/** How often to exchange one item for another? */
@UIDef('skins.CommExchangePopupViewSkin', 'UI_Popup_Top')
export class CommExchangePopupView extends PopupView {
  #args: ExchangeArgs | undefined;
  #costIcon: CommIcon | undefined;
  #gainIcon: CommIcon | undefined;

  override closeWidget(): void {
    const closeCallBack = this.#args?.closeCallBack;
    super.closeWidget();
    closeCallBack?.();
  }

  protected override init(): void {
    super.init();
    this.#costIcon = Object.assign(CommIcon.create(), COST_ICON.place);
    this.#gainIcon = Object.assign(CommIcon.create(), GAIN_ICON.place);
    this.grpContainer.addChildAt(this.#costIcon, COST_ICON.at);
    this.grpContainer.addChildAt(this.#gainIcon, GAIN_ICON.at);
    this.btnExchange.label = i18n(Text.exchange);
    this.btnExchange.onclick = () => closing('CommExchangePopupView', this.#args?.okCallBack?.(this.minmax.getInput()));
    holdsUp(this.btnExchange, this.minmax);
    this.minmax.onChange = (count) => this.#showCount(count);
  }

  override open(args: ExchangeArgs): void {
    super.open();
    this.#args = args;
    const { cost, ei, remaC } = args;
    const held = user.bag.getCount(cost.k);
    this.minmax.max = Math.min(Math.floor(Number(BigNumUtils.divided(held, cost.v))), remaC);
    this.minmax.changeNum(1);
    this.labCount.textFlow = tr1(Text.left, QualityColor.GREEN, remaC);
    this.#costIcon?.updatData({ itemData: ItemConfig.getData(cost.k) });
    this.#gainIcon?.updatData({ itemData: ItemConfig.getData(ei.k), count: ei.v });
    this.labExCount.text = i18n(Text.heldOfCost, BigNumUtils.format(held), BigNumUtils.format(cost.v));
  }

  override close(): void {
    super.close();
    this.#args = undefined;
  }

  override destroy(): void {
    this.minmax.onChange = undefined;
    CommIcon.release(this.#costIcon);
    CommIcon.release(this.#gainIcon);
    super.destroy();
  }

  #showCount(count: number) {
    if (!this.#args) return;
    const { cost, ei } = this.#args;
    const held = BigNumUtils.format(user.bag.getCount(cost.k));
    this.#gainIcon?.updatData({ itemData: ItemConfig.getData(ei.k), count: BigNumUtils.mult(ei.v, count) });
    this.labExCount.text = `${held}/${BigNumUtils.format(BigNumUtils.mult(cost.v, count))}`;
  }
}
