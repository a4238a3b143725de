import { RecruitKind } from '../../core/kinds/featureKinds.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { callLater } from '../../engine/loop.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import type { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { fitStage } from './fitStage.ts';
import { RecruitConfig } from './RecruitConfig.ts';

const { NORMAL, CAMP } = RecruitKind;
const RECRUIT_BUTTON = 7;
const Text = { limit: 522, skip: 7108, precious: 81103 } as const;
export interface RecruitMainView extends Skins.RecruitMainSkin {}

/** Where new heroes come from: the scene and the counters of a mode, whose panel lies over it. */
@UIDef('skins.RecruitMainSkin', 'UI_Main_Top')
export class RecruitMainView extends UIView {
  override hasShade(): boolean {
    return true;
  }

  /** Its panel is a view of its own, and must lie where it belongs from the start. */
  override popsUp(): boolean {
    return false;
  }

  override pageOver(): BaseUiView | undefined {
    return services.recruit.page;
  }

  protected override init(): void {
    super.init();
    const { recruit } = services;
    this.grpNormal.addComponent(Click).trigger = () => this.selectView(NORMAL);
    this.grpCamp.addComponent(Click).trigger = () => this.selectView(CAMP);
    this.grpNormal.addComponent(Reddot).listener = () => recruit.canPay(NORMAL, 1);
    this.grpCamp.addComponent(Reddot).listener = () => recruit.canPay(CAMP, 1);
    this.itemSkip.updateName(i18n(Text.skip));
    this.itemSkip.addComponent(Click).trigger = () => {
      this.itemSkip.updateSelect(!this.itemSkip.selected);
      return recruit.skipAnimation(this.itemSkip.selected ? 1 : 0);
    };
  }

  override open(): void {
    super.open();
    this.setHelp({ desc: RecruitConfig.getInitValue('rule') });
    fitStage(this.grpScene, this);
    // the scene lies in the frame, below the title
    this.comTop.growScene(this.grpScene.scaleX, this.grpScene.y);
    services.home.setCurClickId(RECRUIT_BUTTON);
    this.drawMode();
    this.drawCounters();
    this.drawSkip();
    callLater(() => this.isClosed || this.selectView(services.recruit.currentType ?? NORMAL), this);
  }

  override close(): void {
    const { currentType } = services.recruit;
    if (currentType !== undefined) services.recruit.dealChangeView(currentType, false);
    services.home.restCurClickId(RECRUIT_BUTTON);
    super.close();
  }

  /** The first camp must be chosen before anybody can be recruited from it. */
  selectView(mode: number): void {
    if (mode === CAMP && user.recruit.freeChange <= 0) void openView('RecruitSelectCampPopView');
    else services.recruit.changeView(mode);
  }

  @observer protected drawMode(): void {
    const isCamp = services.recruit.currentType === CAMP;
    this.imgNormal.visible = !isCamp;
    this.imgCamp.visible = this.imgFigure.visible = this.imgTitle.visible = isCamp;
    this.comTop.showScene(isCamp ? 'zb_img_zysldt_png' : 'zb_img_ptdcdt_png');
    this.imgFigure.source = isCamp ? RecruitConfig.getCampConfig(user.recruit.pid)?.background : undefined;
  }

  @observer protected drawCounters(): void {
    const { recruit } = services;
    const mode = recruit.currentType === CAMP ? CAMP : NORMAL;
    this.labPrecious.textFlow = tr1(Text.precious, recruit.toPrecious(mode));
    this.labLimit.text = i18n(Text.limit, ...recruit.limitOf(mode));
  }

  @observer protected drawSkip(): void {
    this.itemSkip.updateSelect(user.recruit.isSlipAnim);
  }
}
