import { i18n, tr1 } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import { openView } from '../../../core/views.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import '../../flag/LegionFlag.ts';
import { LegionUtils } from '../../LegionUtils.ts';
import { LegionWarConfig } from '../LegionWarConfig.ts';
import { LegionWarColorConst } from '../LegionWarDefine.ts';
import type { LegionWarLegionRecord } from '../LegionWarRecord.ts';
import { LegionWarViewModel, percent } from '../LegionWarViewModel.ts';
import { nameOf } from './nameOf.ts';

const Text = {
  labelled: 212, power: 2377, hint: 2896, baseReward: 2901, rankReward: 2902, record: 2903, declare: 2904, wonLost: 2915,
  members: 2916, declared: 2964,
} as const;

export interface LegionWarCheckView extends Skins.LegionWarCheckViewSkin {}

/** What is known of a legion, and the way to declare war on it. */
@UIDef(['skins.LegionWarCheckViewSkin', 'skins.LegionFlagSkin'], Layer.UI_Popup_Top)
export class LegionWarCheckView extends PopupView {
  #legion: LegionWarLegionRecord | undefined;

  protected override init(): void {
    this.tipsTxt.text = i18n(Text.hint);
    this.warBtn.label = i18n(Text.declare);
    this.scoreBtn.label = i18n(Text.record);
    this.warBtn.onclick = () => this.#declare();
    this.scoreBtn.onclick = () => openView('LegionWarScoreView', { tgLegId: this.#legion?.lid ?? 0 });
  }

  override open({ dataVo }: { dataVo: LegionWarLegionRecord }): void {
    super.open();
    this.#legion = dataVo;
    const { n, sa, sc, dr, w, f, ms, dd, pf } = dataVo;
    const line = (label: number, value: string | number, colour = TextColor._GRAY) => tr1(Text.labelled, i18n(label), colour, value);
    this.nameTxt.text = nameOf(sa, n);
    this.memberTxt.textFlow = line(Text.members, ms);
    this.fightTxt.textFlow = line(Text.power, BigNumUtils.format(sc));
    this.scoreTxt.textFlow = line(Text.record, i18n(Text.wonLost, w, f));
    this.leftRewardTxt.textFlow = tr1(Text.baseReward, TextColor._GRAY, percent(dr));
    this.rightRewardTxt.textFlow = tr1(Text.rankReward, TextColor._GRAY, percent(dr));
    const levels = LegionWarConfig.getLegionWarEnemys();
    [this.levelTxt3, this.levelTxt2, this.levelTxt1].forEach((label, place) => {
      const { id } = levels[place];
      label.textColor = Number.parseInt(LegionWarColorConst.levelTextColor[id].slice(1), 16);
      label.textFlow = line(LegionWarColorConst.levelTextI18n[id], dd[id] ?? 0);
    });
    this.flag.updateData(LegionUtils.getFlagData(pf));
  }

  #declare() {
    const { lid } = this.#legion!;
    if (user.legionWar.wl === lid) ToastUtils.showTipsDownToUp(i18n(Text.declared));
    else if (LegionWarViewModel.getInst().legionWarDeclare(lid)) {
      this.closeWidget();
      void openView('LegionWarTimeView');
    }
  }
}
