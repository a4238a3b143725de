import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { i18n } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import '../flag/LegionFlag.ts';
import { LegionConfig } from '../LegionConfig.ts';
import { Activity, LegionUtils } from '../LegionUtils.ts';
import { LegionViewModel } from '../LegionViewModel.ts';

const Text = { ofLimit: 1317, recruitsLeft: 1318 } as const;
const LEGION = 1701;
const SHOP = { route: 20008, system: 3001 } as const;
const FLAG = { change: 'tj_btn_bj_png', look: 'tj_btn_ck_png' } as const;

export interface LegionMainView extends Skins.LegionMainSkin {}

/** Headquarters: the legion's flag, what it says of itself, and the ways to all that its members do. */
@UIDef(['skins.LegionMainSkin', 'skins.LegionFlagSkin'], Layer.UI_Main_Top)
export class LegionMainView extends PopupView {
  readonly #legion = LegionViewModel.getInst();

  protected override init(): void {
    const { legionSupport, legionScience } = services;
    const ways: [DisplayObject, () => unknown][] = [
      [this.btnName, () => openView('LegionRenamePopView')],
      [this.btnFlag, () => openView('LegionFlagPopView')],
      [this.btnAttr, () => openView('LegionFlagAttrPopView')],
      [this.btnNotice, () => this.#openNotice()],
      [this.btnRecruit, () => this.#legion.recruit()],
      [this.btnApply, () => openView('LegionApplyPopView')],
      [this.btnMember, () => openView('LegionMemberPopView')],
      [this.btnRank, () => openView('LegionRankPopView')],
      [this.btnSupport, () => openView('LegionSupportView')],
      [this.btnScience, () => openView('LegionScienceView')],
      [this.btnHelpScience, () => openView('LegionScienceHelpView')],
      [this.btnActivity, () => this.#openActivities()],
      [this.btnShop, () => route(SHOP.route, { sysId: SHOP.system, backFunc: () => route(LEGION) })],
    ];
    for (const [button, go] of ways) button.addComponent(Click).trigger = go;
    this.btnActivity.taps = 'exit';
    // what stands in the hall is large: its dot is at its name
    const dots: [DisplayObject, () => boolean][] = [
      [this.btnApply, () => this.#legion.isApplyRed],
      [this.plateSupport, () => legionSupport.allSuppotRed],
      [this.plateScience, () => legionScience.legionScienAllRed],
      [this.btnHelpScience, () => legionScience.isCanHelpStudyScinRed],
      [this.plateDungeon, () => LegionUtils.getActivityRedById(Activity.dungeon)],
      [this.plateWar, () => LegionUtils.getActivityRedById(Activity.war)],
    ];
    for (const [button, isRed] of dots) button.addComponent(Reddot).listener = isRed;
    this.btnShop.visible = this.btnShop.inLayout = platform.checkFuncON(FunctionID.LEGN_SHOP);
  }

  override open(): void {
    super.open();
    this.#legion.loadMembers();
    for (const [light, ms] of [[this.imgResearch, 2600], [this.imgGate, 1900]] as const) {
      light.alpha = 0.15;
      tween(light, { loop: true }).to({ alpha: 0.6 }, ms / 2, ease.sineOut).to({ alpha: 0.15 }, ms / 2, ease.sineIn);
    }
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    for (const light of [this.imgResearch, this.imgGate]) stopTweens(light);
  }

  @observer protected updateLegion(): void {
    const { lvo } = user.legion;
    if (!lvo) return;
    const { n, ln, r, lv, note, exp, mss } = lvo;
    const { menbernum, levelexp } = LegionConfig.getLevelConfig(lv) ?? {};
    this.labName.text = n;
    this.labLeaderName.text = ln;
    this.labRank.text = r;
    this.labLv.text = lv;
    // whatever lines its writer gave it, here it has two
    this.labNotice.text = note.replaceAll(/\s*\n\s*/g, ' ');
    this.labExp.text = i18n(Text.ofLimit, exp, levelexp);
    this.labMember.text = i18n(Text.ofLimit, mss, menbernum);
    this.labRecruit.text = i18n(Text.recruitsLeft, LegionConfig.getRecruitLimit() - lvo.lrn);
  }

  @observer protected updateFlag(): void {
    this.flag.updateData(this.#legion.flagData);
  }

  @observer protected updateOwn(): void {
    this.labContribute.text = user.legion.mvo?.ct ?? 0;
  }

  /** What the player's job doesn't let them do leaves its place to the others; only that of the name stays free. */
  @observer protected updateRights(): void {
    this.btnName.visible = this.#legion.may('changename');
    this.btnFlag.source = this.#legion.may('flag') ? FLAG.change : FLAG.look;
    this.labRecruit.visible = this.#legion.may('recruit');
    for (const [button, right] of [[this.btnNotice, 'notice'], [this.btnRecruit, 'recruit'], [this.btnApply, 'agree']] as const) {
      button.visible = button.inLayout = this.#legion.may(right);
    }
  }

  #openNotice() {
    const isFree = this.#legion.legionLv >= Number.parseInt(LegionConfig.getInitValue('bannerLv'), 10);
    void openView(isFree ? 'LegionCusNoticePopView' : 'LegionSysNoticePopView');
  }

  #openActivities() {
    this.closeWidget();
    void openView('LegionActivityView');
  }
}
