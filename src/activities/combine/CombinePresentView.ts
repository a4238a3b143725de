import '../../ui/widgets/CommonBoxItem.ts';
import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { untilEnd } from '../framework/rows.ts';
import { CombinePresentViewModel } from './CombinePresentViewModel.ts';

const Text = { claim: 12, go: 413, paid: 3880, signed: 3881, total: 3882, makeUp: 3885, day: 3887 } as const;

/** The awards end before the button or stamp; without either, at the row's edge. */
const EDGE = { beside: 192, plain: 20 };

export interface CombinePresentView extends Skins.CombinePresentViewSkin {}

/** Presents of the merged servers: for today, for enough days, for all that was recharged. */
@UIDef(['skins.CombinePresentViewSkin', 'skins.CommRowSkin'])
export class CombinePresentView extends EventListPage {
  protected override readonly model = user.activity.models[10049];
  readonly #shown = CombinePresentViewModel.getInst();

  override onCreateView(): void {
    super.onCreateView();
    this.btn.label = i18n(Text.makeUp);
    this.btn.addComponent(Click).trigger = () => openView('CombinePresentTipsView');
    this.box.addComponent(Click).trigger = () => this.#shown.getDayReward();
  }

  protected override rows(): CommRowData[] {
    const recharged = this.#shown.combinePresentDataVo?.cnt ?? 0;
    return this.#shown.getShowList().map((row) => untilEnd(this.#shown, {
      title: i18n(Text.total, row.rc), progress: [Math.min(recharged, row.rc), row.rc], awards: row.rw, state: row.state,
      label: this.#labelFor(row.state), onTap: () => this.#shown.getReward(row),
    }));
  }

  @observer protected drawDays(): void {
    const { combinePresentDataVo: vo, curDayInfo, dayRewardInfo, signState, boxState, days, canMakeUp } = this.#shown;
    if (!vo) return;
    this.rowSign.data = untilEnd(this.#shown, {
      title: i18n(Text.day, curDayInfo.price), text: i18n(Text.paid, vo.dCnt ?? 0), awards: curDayInfo.reward, state: signState,
      label: this.#labelFor(signState), onTap: () => this.#shown.geSignReward(),
    });
    const { targetDay, reward } = dayRewardInfo;
    this.dayTxt.text = i18n(Text.signed, days, targetDay);
    this.barDays.setProgressValue(Math.min(days, targetDay), targetDay);
    this.awardsDays.showAwards(reward);
    this.panelDays.showState(boxState);
    this.box.setData({ state: boxState, boxSource: dayRewardInfo.icon, openBoxSource: dayRewardInfo.icon, openShine: true });
    this.btn.visible = canMakeUp;
    this.awardsDays.right = canMakeUp || boxState === RewardState.HASGET ? EDGE.beside : EDGE.plain;
  }

  #labelFor(state: number): string {
    return i18n(state === RewardState.NOTGET ? Text.claim : Text.go);
  }
}
