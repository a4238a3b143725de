import '../../ui/events/skinClasses.ts';
import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { OfferCard, type OfferCardData } from '../../ui/events/OfferCard.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { ClosesWithActivity } from '../framework/ClosesWithActivity.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import type { RechargeTier } from './CombineRechargeModel.ts';
import { CombineRechargeViewModel } from './CombineRechargeViewModel.ts';

const Text = { one: 3832, claimed: 10, claim: 12, gold: 3826, bought: 3830, daily: 3833 } as const;
const DIAMOND = 1;

export interface CombineRechargeView extends Skins.CombineRechargeViewSkin {}

/** Recharge once, and be given something each day after it. */
@UIDef(['skins.CombineRechargeViewSkin', 'skins.OfferCardSkin'], 'UI_Popup_Top')
export class CombineRechargeView extends PopupView {
  readonly #model = CombineRechargeViewModel.getInst();
  #list!: ListBind<OfferCard>;

  protected override init(): void {
    super.init();
    this.addComponent(ClosesWithActivity).activity = this.#model.activityId;
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: OfferCard, layout: new HorizontalLayout({ gap: 8, alignV: 'middle' }), arrowShow: true,
    });
  }

  /** Unless a day is wished, on the first one whose awards can be taken. */
  override open({ index = Math.max(0, this.#model.btnTabReds.findIndex(({ redFlag }) => redFlag)) }: { index?: number } = {}): void {
    super.open();
    this.#list.itemList.scrollToTop();
    openTabs(this, this.tabView, this.#model.btnTabDatas, this.tabView.width, index);
  }

  override close(): void {
    this.tabView.dispose();
    super.close();
  }

  @observer protected updateCountDown(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  @observer protected updateView(): void {
    const day = (this.tabView.currentIndex ?? 0) + 1;
    const state = this.#model.stateOf(day);
    this.rowDay.data = {
      title: i18n(Text.daily), awards: this.#model.getDayRewardShowList(day), state,
      label: i18n(state === RewardState.HASGET ? Text.claimed : Text.claim), isEarly: state === RewardState.NOTATTAIN,
      onTap: () => this.#model.getDayReward(day),
    };
    this.#list.setListData(this.#model.rechargeShowList.map((tier, i) => this.#cardOf(tier, i)));
  }

  @observer protected udpateReds(): void {
    void this.tabView.dataList;
    for (const { id, redFlag } of this.#model.btnTabReds) this.tabView.updateReddotTab(id, redFlag);
  }

  #cardOf({ idx, pid, mk }: RechargeTier, index: number): OfferCardData {
    const bought = this.#model.combineRechargeDataVo?.rid;
    const { name = '', gold = 0 } = TableReader.row('recharge_base', Number(pid)) ?? {};
    return {
      title: name, text: i18n(Text.gold), thing: mk, awards: [{ k: DIAMOND, v: gold }], isBest: index === this.#model.rechargeShowList.length - 1,
      state: RewardState.NOTATTAIN, condition: bought && bought !== idx ? i18n(Text.one) : undefined,
      label: bought === idx ? i18n(Text.bought) : undefined, isDone: bought === idx,
      price: bought ? undefined : services.recharge.priceOf(pid), onTap: () => this.#model.recharge(idx),
    };
  }
}
