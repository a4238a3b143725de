import type { TextFlow } from '../../engine/text/markup.ts';
import { i18n } from '../../core/i18n.ts';
import { closing } from '../../core/lostReplies.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { holdsUp } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { priceColour } from '../items/showCost.ts';
import { PopupView } from './PopupView.ts';
import { computerPrice, type Discount } from './price.ts';

export interface BuyChallNumArgs extends Discount {
  costId: number;
  /** For prices that rise with each purchase. */
  sumPriceCallFunc?: (count: number) => number;
  maxCount?: number;
  initCount?: number;
  hasNumDes?: TextFlow;
  remaNumDes?: TextFlow;
  buyCallFunc?: (count: number) => unknown;
}

const Text = { buy: 552 } as const;
const MOST = 100;

export interface CommonBuyChallNumView extends Skins.CommonBuyChallNumSkin {}

/** How many more attempts to buy? */
@UIDef('skins.CommonBuyChallNumSkin', 'UI_Popup_Top')
export class CommonBuyChallNumView extends PopupView {
  #args: BuyChallNumArgs | undefined;

  protected override init(): void {
    super.init();
    this.maxMin.onChange = (count) => this.#showPrice(count);
    this.btnBuy.label = i18n(Text.buy);
    this.btnBuy.onclick = () => closing('CommonBuyChallNumView', this.#args?.buyCallFunc?.(this.maxMin.getInput()));
    holdsUp(this.btnBuy, this.maxMin);
  }

  override open(args: BuyChallNumArgs): void {
    super.open();
    this.#args = args;
    this.labCost.icon = ItemConfig.getData(args.costId)?.icon ?? '';
    this.labHasNum.textFlow = args.hasNumDes;
    this.labRemaBuyNum.textFlow = args.remaNumDes;
    this.maxMin.max = args.maxCount || MOST;
    this.maxMin.changeNum(args.initCount || 1);
  }

  override close(): void {
    super.close();
    this.#args = undefined;
  }

  override destroy(): void {
    this.maxMin.onChange = undefined;
    super.destroy();
  }

  #showPrice(count: number) {
    const args = this.#args;
    if (!args) return;
    const price = args.sumPriceCallFunc?.(count) ?? computerPrice(count, args);
    this.labCost.setContent(String(price), undefined, priceColour({ k: args.costId, v: price }));
  }
}
