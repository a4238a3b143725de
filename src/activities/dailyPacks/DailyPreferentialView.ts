import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { OfferCard, type OfferCardData } from '../../ui/events/OfferCard.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { offerRow } from '../framework/rows.ts';
import { DailyPreferentialViewModel } from './DailyPreferentialViewModel.ts';

const Text = { renewal: 1712, single: 1713, worth: 1715, daily: 1716, rebate: 1720, free: 1725 } as const;
const DAYS = 7;
/** So far above the middle the arrows lie beside what the packs look like, not on their prizes. */
const ARROWS_UP = -85;

export interface DailyPreferentialView extends Skins.DailyPreferentialViewSkin {}

/** Packs of the day side by side; whoever has bought none yet can have them all at once. */
@UIDef(['skins.DailyPreferentialViewSkin', 'skins.OfferCardSkin', 'skins.CostButtonSkin'])
export class DailyPreferentialView extends Fragment {
  readonly #model = user.activity.models[10012];
  readonly #viewModel = DailyPreferentialViewModel.getInst();
  #list!: ListBind<OfferCard>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: OfferCard, layout: new HorizontalLayout({ gap: 8, alignV: 'middle' }), arrowShow: true, arrowLRV: ARROWS_UP,
    });
    this.btnWholeBuy.onclick = () => this.#buyAll();
  }

  @observer protected drawPacks(): void {
    this.#list.setListData(this.#viewModel.waresDatas.map(({ pid, time, img, tips, rwList, buyCount, isFree }): OfferCardData => ({
      title: isFree ? i18n(Text.free) : i18n(Text.worth, tips.v), tag: isFree ? undefined : i18n(Text.rebate, tips.k),
      text: i18n(Text.daily), thing: img, awards: rwList,
      ...offerRow(this.#model, { pid, had: buyCount, limit: time, claim: () => this.#model.getDaily() }),
      ...(isFree && { flow: undefined }),
    })));
  }

  @observer protected drawBundle(): void {
    const { bundle, isClose } = this.#model;
    const { isSingleBuy } = this.#viewModel;
    this.btnWholeBuy.showPrice(isClose ? 'over' : services.recharge.priceOf(bundle));
    UIUtils.setGrayFilter(this.btnWholeBuy, isSingleBuy || isClose);
  }

  @observer protected drawRenewal(): void {
    this.labUpdateTime.text = i18n(Text.renewal, DateUtils.formatByType(this.#model.updateCd, DAYS));
  }

  #buyAll(): unknown {
    const { bundle, isClose } = this.#model;
    const { isSingleBuy } = this.#viewModel;
    if (isSingleBuy) return ToastUtils.show(Text.single);
    return isClose ? undefined : this.#model.buy(bundle);
  }
}
