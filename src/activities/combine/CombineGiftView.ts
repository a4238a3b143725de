import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { claimState } from '../framework/rewards.ts';
import type { GiftDay } from './CombineGiftModel.ts';
import { CombineGiftViewModel } from './CombineGiftViewModel.ts';

const Text = { claim: 12, bought: 342, thanks: 1961 } as const;
const SECOND = 1000;

export interface CombineGiftView extends Skins.CombineGiftViewSkin {}

/** A gift for who stays: bought once, opened day by day. */
@UIDef(['skins.CombineGiftViewSkin', 'skins.CommRowSkin'])
export class CombineGiftView extends Fragment {
  readonly #model = CombineGiftViewModel.getInst();
  #list!: ListBind;
  #wasBought: boolean | undefined;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
    this.btn.onclick = () => (this.#model.isBought ? ToastUtils.show(Text.bought) : this.#model.buy());
  }

  override close(): void {
    this.#wasBought = undefined;
    super.close();
  }

  @observer protected updateCountDown(): void {
    this.page.showTime(this.#model.getModel().remainCountdown * SECOND);
  }

  @observer protected updateView(): void {
    const { isBought, rechargeInfo } = this.#model;
    if (this.#wasBought === false && isBought) ToastUtils.show(Text.thanks);
    this.#wasBought = isBought;
    if (isBought) this.btn.showLabel(i18n(Text.bought), false);
    else this.btn.showPrice(services.recharge.priceOf(rechargeInfo.pid));
    this.#list.setListData(this.#model.getShowList().map((row) => this.#rowOf(row)));
  }

  #rowOf(row: GiftDay): CommRowData {
    const day = this.#model.combineGiftDataVo?.day ?? 0;
    return {
      title: row.ds, progress: [Math.min(day, row.d), row.d], awards: row.rw, label: i18n(Text.claim),
      state: claimState(this.#model.isReached(row), this.#model.getHasGet(row.idx), this.#model.isBought),
      onTap: () => this.#model.getDayReward(row),
    };
  }
}
