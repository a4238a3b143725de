/*
 * Lists the goals of the whole server, one row each, under a line with the total of stages passed.
 * The view only binds data: observers pass the total and the goal rows on from the shared state,
 * and each row draws itself from its ServerGoal. A row carries two separate awards, a personal one
 * claimed by the button and a server one claimed by the treasure box. Both claims go through the
 * same request and differ in the award type.
 */
import { i18n, tr1 } from '../../../core/i18n.ts';
import { RewardState } from '../../../core/kinds/RewardState.ts';
import { user } from '../../../core/user.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { showAwardRow } from '../../../ui/popups/awardRow.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { CommonBoxItem } from '../../../ui/widgets/CommonBoxItem.ts';
import { ForbidAwardType } from '../forbidAreaKinds.ts';
import { ForbidAreaViewModel } from '../ForbidAreaViewModel.ts';
import type { ServerGoal } from '../forbidRows.ts';

const Text = { passed: 2777, goal: 2797, unlocks: 2798, about: 2799, all: 2800, own: 2801, claim: 12 } as const;
const STATE = { reached: 'jdtx_fonts_yjs_png', missing: 'jdtx_fonts_wdc_png' };
const BOX = 'i1050501_png';
const REACHED = '#53DC74';

export interface ForbidFullSeverChallView extends Skins.ForbidFullSeverChallSkin {}

/** What the whole server reaches together, and what everybody gets for it. */
@UIDef(['skins.ForbidFullSeverChallSkin', 'skins.ForbidFullSeverChallItemSkin'], 'UI_Main_Top')
export class ForbidFullSeverChallView extends PopupView {
  /**
   * Assigned in init, which must have run before drawGoals first uses it.
   */
  #list!: ListBind<ForbidFullSeverChangItem>;

  protected override init(): void {
    super.init();
    this.#list = this.grpCus.addComponent(ListBind).initialize({
      render: ForbidFullSeverChangItem, renderSkin: 'skins.ForbidFullSeverChallItemSkin', layout: new VerticalLayout({ gap: 4 }), arrowShow: true,
    });
  }

  @observer protected drawStages(): void {
    this.labCusNum.textFlow = tr1(Text.passed, user.forbidArea.allSeverSumCustNums);
  }

  @observer protected drawGoals(): void {
    this.#list.setListData(ForbidAreaViewModel.getInst().fullSevChaDatas);
  }
}

interface ForbidFullSeverChangItem extends Skins.ForbidFullSeverChallItemSkin {}

/**
 * Here state1 belongs to the personal award and state2 to the server award, and the two move
 * independently. Either may be claimed while the other is still out of reach.
 */
class ForbidFullSeverChangItem extends ListRow<ServerGoal | undefined> {
  readonly #box = new CommonBoxItem();

  /**
   * The skin's parts are needed here, so the wiring waits for the children. It is done once, while
   * dataChanged may run many times for different goals.
   */
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.labDes.text = i18n(Text.about);
    this.btnRece.label = i18n(Text.claim);
    this.btnRece.taps = 'claim';
    // The id is looked up on tap, not captured, so a reused row claims the goal it shows now.
    this.btnRece.onclick = () => user.forbidArea.reqReceFullAward(this.data!.id, ForbidAwardType.PERSON_AWARD);
    this.grpTrea.addChild(this.#box);
    this.grpTrea.addComponent(Click).trigger = () => {
      const { id, state2, fullSerAward } = this.data!;
      if (state2 === RewardState.NOTGET) return user.forbidArea.reqReceFullAward(id, ForbidAwardType.FULL_SEVER);
      CommonUtils.showCommonAwardPreview(fullSerAward);
    };
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    // The order in perAwardCond matters: the first condition is measured against the server's
    // number, the second against the player's own.
    const { fullSerCusCond, fullSerAwaDes, realFullSerCusNum, perChangCusNum, perAwardCond: [server, own], state1, state2 } = data;
    this.labCond.text = i18n(Text.goal, fullSerCusCond);
    this.imgCustState.source = realFullSerCusNum >= fullSerCusCond ? STATE.reached : STATE.missing;
    this.labLockDes.text = i18n(Text.unlocks, fullSerAwaDes);
    this.labFullSerCond.textFlow = tr1(Text.all, colourOf(realFullSerCusNum, server.v), realFullSerCusNum, server.v);
    this.labMineCond.textFlow = tr1(Text.own, colourOf(perChangCusNum, own.v), perChangCusNum, own.v);
    showAwardRow(this.grpAward, data.award, {});
    // One claimable award is enough to light the panel: state1 HASGET with state2 NOTGET gives
    // NOTGET. Two claimed awards give NOTATTAIN, as the panel has no claimed look here.
    this.panel.showState(state1 === RewardState.NOTGET || state2 === RewardState.NOTGET ? RewardState.NOTGET : RewardState.NOTATTAIN);
    this.imgRece.visible = state1 === RewardState.HASGET;
    this.btnRece.visible = !this.imgRece.visible;
    // An unreached award keeps its button in sight but untouchable; a claimed one has it replaced
    // by imgRece.
    UIUtils.setBtnTouchEnable(this.btnRece, state1 === RewardState.NOTGET);
    this.grpTrea.visible = data.hasFullSerAward;
    // Closed and open box share one picture, so only the state and the shine tell them apart.
    // Without a server award the box is hidden and its old content left alone.
    if (data.hasFullSerAward) this.#box.setData({ state: state2, boxSource: BOX, openBoxSource: BOX, openShine: true });
  }

  protected override leftStage(): void {
    super.leftStage();
    this.grpAward.clear();
  }
}

/**
 * Meeting the need exactly counts: 30 of 30 is REACHED, 29 of 30 is red.
 */
const colourOf = (value: number, needed: number) => (value >= needed ? REACHED : TextColor._RED);
