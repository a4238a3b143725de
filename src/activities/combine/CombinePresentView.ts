import '../../ui/widgets/CommonBoxItem.ts';
import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { openView } from '../../core/views.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { CombinePresentViewModel } from './CombinePresentViewModel.ts';

const Text = { claim: 12, recharge: 341, paid: 3880, signed: 3881, total: 3882, makeUp: 3885, day: 3887 } as const;
const SECOND = 1000;

export interface CombinePresentView extends Skins.CombinePresentViewSkin {}

/** Presents of the merged servers: for today, for enough days, for all that was recharged. */
@UIDef(['skins.CombinePresentViewSkin', 'skins.CommRowSkin'])
export class CombinePresentView extends Fragment {
  readonly #model = CombinePresentViewModel.getInst();
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
    this.btn.label = i18n(Text.makeUp);
    this.btn.addComponent(Click).trigger = () => openView('CombinePresentTipsView');
    this.box.addComponent(Click).trigger = () => this.#model.getDayReward();
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected updateCountDown(): void {
    this.page.showTime(this.#model.getModel().remainCountdown * SECOND);
  }

  @observer protected updateView(): void {
    const { combinePresentDataVo: vo, curDayInfo, dayRewardInfo, signState, boxState, days, canMakeUp } = this.#model;
    if (!vo) return;
    this.rowSign.data = {
      title: i18n(Text.day, curDayInfo.price), text: i18n(Text.paid, vo.dCnt ?? 0), awards: curDayInfo.reward, state: signState,
      label: this.#labelFor(signState), onTap: () => this.#model.geSignReward(),
    };
    this.dayTxt.text = i18n(Text.signed, days, dayRewardInfo.targetDay);
    this.box.setData({ state: boxState, boxSource: dayRewardInfo.icon, openBoxSource: dayRewardInfo.icon, openShine: true });
    this.btn.visible = canMakeUp;
    this.#list.setListData(this.#model.getShowList().map((row): CommRowData => ({
      title: i18n(Text.total, row.rc), progress: [Math.min(vo.cnt ?? 0, row.rc), row.rc], awards: row.rw, state: row.state,
      label: this.#labelFor(row.state), onTap: () => this.#model.getReward(row),
    })));
  }

  #labelFor(state: number): string {
    return i18n(state === RewardState.NOTGET ? Text.claim : Text.recharge);
  }
}
