import { i18n } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { CombineRechargeViewModel } from './CombineRechargeViewModel.ts';

const Text = { largest: 3824, this: 3825, about: 3827, price: 3828, gold: 3829 } as const;

export interface CombineRechargeTipsView extends Skins.CombineRechargeTipsViewSkin {}

/** The largest tier brings more: that one after all? */
@UIDef('skins.CombineRechargeTipsViewSkin', 'UI_Popup_Top')
export class CombineRechargeTipsView extends PopupView {
  readonly #model = CombineRechargeViewModel.getInst();
  #tier = 0;

  protected override init(): void {
    super.init();
    this.descTxt.text = i18n(Text.about);
    this.btn.showLabel(i18n(Text.this), false);
    this.btn.onclick = () => this.#buy(this.#model.getRechargeBaseVo(this.#tier)?.pid);
    this.maxBtn.showLabel(i18n(Text.largest));
    this.maxBtn.onclick = () => this.#buy(this.#model.rechargeMaxVo?.pid);
  }

  override open({ idx }: { idx: number }): void {
    super.open();
    this.#tier = idx;
  }

  @observer protected updateView(): void {
    const { price = 0, gold = 0 } = TableReader.row('recharge_base', Number(this.#model.rechargeMaxVo?.pid)) ?? {};
    this.costDescTxt.text = i18n(Text.price, price);
    this.costTxt.text = i18n(Text.gold, gold);
  }

  #buy(product: number | string | undefined) {
    return product && this.#model.rechargeReqId(product);
  }
}
