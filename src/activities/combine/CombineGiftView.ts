import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { claimState } from '../framework/rewards.ts';
import type { GiftDay } from './CombineGiftModel.ts';
import { CombineGiftViewModel } from './CombineGiftViewModel.ts';

const Text = { claim: 12, bought: 342, thanks: 1961 } as const;

export interface CombineGiftView extends Skins.CombineGiftViewSkin {}

/** A gift for who stays: bought once, opened day by day. */
@UIDef(['skins.CombineGiftViewSkin', 'skins.CommRowSkin'])
export class CombineGiftView extends EventListPage {
  protected override readonly model = user.activity.models[10053];
  readonly #shown = CombineGiftViewModel.getInst();
  #wasBought: boolean | undefined;

  override onCreateView(): void {
    super.onCreateView();
    this.btn.onclick = () => (this.#shown.isBought ? ToastUtils.show(Text.bought) : this.#shown.buy());
  }

  override close(): void {
    this.#wasBought = undefined;
    super.close();
  }

  @observer protected updateView(): void {
    const { isBought, rechargeInfo } = this.#shown;
    if (this.#wasBought === false && isBought) ToastUtils.show(Text.thanks);
    this.#wasBought = isBought;
    if (isBought) this.btn.showDone(i18n(Text.bought));
    else this.btn.showPrice({ money: rechargeInfo.price });
  }

  protected override rows(): CommRowData[] {
    return this.#shown.getShowList().map((row) => this.#rowOf(row));
  }

  #rowOf(row: GiftDay): CommRowData {
    const day = this.#shown.combineGiftDataVo?.day ?? 0;
    return {
      title: row.ds, progress: [Math.min(day, row.d), row.d], awards: row.rw, label: i18n(Text.claim),
      state: claimState(this.#shown.isReached(row), this.#shown.getHasGet(row.idx), this.#shown.isBought),
      isEarly: !this.#shown.isReached(row), onTap: () => this.#shown.getDayReward(row),
    };
  }
}
