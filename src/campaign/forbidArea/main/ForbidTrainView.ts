import { i18n, tr1 } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { RewardState } from '../../../core/kinds/RewardState.ts';
import type { KeyValue } from '../../../core/tables/keyValues.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import { openView } from '../../../core/views.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { Click, takeTurns } from '../../../framework/behaviors/Click.ts';
import { Reddot } from '../../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import type { Button } from '../../../framework/widgets/Button.ts';
import type { CostLabItemRenderer } from '../../../framework/widgets/CostLabItemRenderer.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { showAwardRow } from '../../../ui/popups/awardRow.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { ForbidAreaConfig } from '../ForbidAreaConfig.ts';
import { ForbidAreaViewModel } from '../ForbidAreaViewModel.ts';
import type { StageRow } from '../forbidRows.ts';

const Text = {
  bossMissing: 2783, locked: 2808, tomorrow: 2817, next: 2809, before: 2810, power: 2811, sweep: 2807, cost: 506, challenge: 1509, lacking: 2813,
} as const;
const GAP = -10;
/** What the player holds stands above the list's panel, whose edge leaves room for the arrow. */
const ABOVE_LIST = 33;
const ROW = 265;
const MOST = 3;
/** How high the list of so many stages is. */
export const stagesHeight = (rows: number): number => Math.min(rows, MOST) * (ROW + GAP) - GAP;
const SWEEPS = { one: 1, ten: 10 };

/** What the player holds of something, with its name. */
export function showHeld(line: CostLabItemRenderer, id: number): void {
  const { icon = '', name = '' } = ItemConfig.getData(id) ?? {};
  line.icon = icon;
  line.setDes(name);
  line.setContent(BigNumUtils.format(user.bag.getCount(id)));
}

export interface ForbidTrainView extends Skins.ForbidTrainViewSkin {}

/** The stages, the next one in sight, and the ways to the line-up and the boss. */
@UIDef(['skins.ForbidTrainViewSkin', 'skins.ForbidTrainItemSkin'])
export class ForbidTrainView extends Fragment {
  readonly #model = ForbidAreaViewModel.getInst();
  #list!: ListBind<ForbidTrainItem>;

  override onCreateView(): void {
    const model = this.#model;
    this.#list = this.grpCustom.addComponent(ListBind)
      .initialize({ render: ForbidTrainItem, renderSkin: 'skins.ForbidTrainItemSkin', layout: new VerticalLayout({ gap: GAP }), arrowShow: true });
    this.btnLineupMat.addComponent(Click).trigger = () => openView('ForbidBattleMainView');
    this.btnLineupMat.addComponent(Reddot).listener = () => model.lineupMatchRed;
    this.btnFullSerChall.addComponent(Click).trigger = () => user.forbidArea.reqUpdateFullSerNum();
    this.btnFullSerChall.addComponent(Reddot).listener = () => model.forbidFullChallRed;
    this.btnForbidBoss.addComponent(Click).trigger = () => {
      if (model.meetOpenFullBs) return user.forbidArea.reqServerBsCurInfo();
      ToastUtils.showTipsDownToUp(i18n(Text.bossMissing));
    };
    this.btnForbidBoss.addComponent(Reddot).listener = () => model.forbidBosBoxRed;
    super.onCreateView();
  }

  @observer protected drawStages(): void {
    const rows = this.#model.customDatas;
    this.grpCustom.height = stagesHeight(rows.length);
    this.grpHeld.bottom = this.grpCustom.height + ABOVE_LIST;
    this.imgBg.source = `jdtx_img_jdtx${Math.min(rows.length, MOST)}_png`;
    this.#list.setListData(rows).startAt(this.#model.getCusListMoveIndex());
  }

  @observer protected drawBelongings(): void {
    const lines = [this.costItem1, this.costItem2, this.costItem3];
    ForbidAreaConfig.getTrainingShow().split(';').forEach((id, place) => lines[place] && showHeld(lines[place], Number(id)));
  }
}

interface ForbidTrainItem extends Skins.ForbidTrainItemSkin {}

/** A stage: still locked, to be fought for, or passed and swept. */
class ForbidTrainItem extends ListRow<StageRow | undefined> {
  readonly #model = ForbidAreaViewModel.getInst();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnZr.addComponent(Click).trigger = () => this.data && void openView('ForBidEmyTroopView', this.data.confCust);
    this.btnChall.label = i18n(Text.challenge);
    this.btnChall.onclick = () => this.#challenge();
    this.btnRaidOne.label = i18n(Text.sweep, SWEEPS.one);
    this.btnRaidOne.onclick = () => this.#sweep(SWEEPS.one);
    this.btnRaidTen.label = i18n(Text.sweep, SWEEPS.ten);
    this.btnRaidTen.onclick = () => this.#sweep(SWEEPS.ten);
    takeTurns(this.btnRaidOne, this.btnRaidTen);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    const { confCust: stage, curCanChallCus: next, lockMaxCust: unlocked, costRaid } = data;
    const isLocked = unlocked < stage;
    const isPassed = !isLocked && next > stage;
    const isNext = !isLocked && next === stage;
    this.labCus.text = stage;
    this.labTomCus.visible = isLocked;
    this.labChallCus.visible = !isPassed;
    this.grpRaid.visible = isPassed;
    this.btnChall.visible = isNext;
    this.panel.showState(isNext ? RewardState.NOTGET : RewardState.NOTATTAIN);
    this.panel.alpha = isLocked ? 0.8 : 1;
    if (isLocked) {
      this.labChallCus.textFlow = tr1(Text.locked, TextColor._WHITE, unlocked);
      this.labTomCus.textFlow = tr1(Text.tomorrow, this.#model.getTomCanChallCus());
    } else if (isPassed) {
      this.#showCost(this.costOne, this.btnRaidOne, costRaid, SWEEPS.one);
      this.#showCost(this.costTen, this.btnRaidTen, costRaid, SWEEPS.ten);
    } else if (isNext) {
      this.labChallCus.textFlow = tr1(Text.next, TextColor._WHITE, next, data.sumCust);
    } else {
      this.labChallCus.textFlow = tr1(Text.before, TextColor._RED, stage - 1);
    }
    showAwardRow(this.grpAward, isPassed ? data.mopAward : data.award, {});
    this.labEmyPower.text = i18n(Text.power, BigNumUtils.format(ForbidAreaConfig.getForbidBarreConfById(stage)?.power ?? 0));
  }

  protected override leftStage(): void {
    super.leftStage();
    this.grpAward.clear();
  }

  #showCost(line: CostLabItemRenderer, button: Button, { k, v }: KeyValue, times: number) {
    const cost = v * times;
    button.isOff = !ItemUtils.isEnough(k, cost);
    line.icon = ItemConfig.getData(k)?.icon ?? '';
    line.setDes(i18n(Text.cost));
    line.setContent(String(cost), undefined, button.isOff ? ColorUtils._cc.lack : undefined);
  }

  #challenge() {
    if (!this.#model.judeBattleHasHero()) return openView('ForbidBattleMainView');
    return user.forbidArea.reqChallCustom(this.data!.confCust);
  }

  #sweep(times: number) {
    const { confCust, costRaid: { k, v } } = this.data!;
    const cost = v * times;
    if (ItemUtils.isEnough(k, cost)) return user.forbidArea.reqRaidCust(confCust, times);
    ToastUtils.showTipsDownToUp(i18n(Text.lacking, ItemConfig.getData(k)?.name));
    CommonUtils.computedGoods(k, cost);
  }
}
