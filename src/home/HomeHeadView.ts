import { LimitActivityWidget } from '../ui/events/LimitActivityWidget.ts';
import { checkSystemOpenCondition } from '../core/gates/gates.ts';
import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { inTurn } from '../core/turns.ts';
import { user } from '../core/user.ts';
import { openView } from '../core/views.ts';
import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { host } from '../engine/host.ts';
import { observer } from '../engine/state.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { Reddot } from '../framework/behaviors/Reddot.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import type { BagComposeComponent } from '../inventory/bag/BagComposeComponent.ts';
import { Layer } from '../ui/views/Layer.ts';
import { UIView } from '../ui/views/UIView.ts';
import { HomeIconLayout } from './entrances/HomeIconLayout.ts';
import { MedalTipsView } from './MedalTipsView.ts';

const SEASON_PASS = 8;
const HANDBOOK = 19;
const WORKSHOP = 26;
const RANKING = 21;
const FRIENDS = 3801;
const RANKS = 2101;
const EDGE = 10;
/** Below the cards of the head, and above what is limited in time. */
const COLUMN = { right: EDGE, top: 176, bottom: 290 };

export interface HomeHeadView extends Skins.HomeHeadViewSkin {}

/** Shortcuts over the base's map: friends, handbook, workshop, season pass, mail, rankings, activities. */
@UIDef(['skins.HomeHeadViewSkin', 'skins.LimitActivityWidgetSkin', 'skins.LimitActivityItemSkin'], Layer.UI)
export class HomeHeadView extends UIView {
  readonly actIconLayout = new HomeIconLayout();
  readonly limitActivityWidget = new LimitActivityWidget();
  heroComposeMini: BagComposeComponent | undefined;
  medalTips: MedalTipsView | undefined;

  protected override init(): void {
    super.init();
    this.#button(this.btnFriends, () => route(FRIENDS), () => services.friend.isRed, () => Boolean(user.friend.hg));
    this.#button(
      this.btnIllustrate, () => checkSystemOpenCondition(HANDBOOK, false) && services.illustrate.jumpToView(), () => services.illustrate.isRed,
    );
    this.#button(
      this.btnWork, () => checkSystemOpenCondition(WORKSHOP) && services.work.jumpToView(), () => services.work.isShowRed, () => false,
    );
    this.#button(this.btnMedal, () => services.medal.jumpToView(), () => services.medal.isShowMedalRed);
    this.#button(this.btnMail, () => openView('EmailListView'), hasMail, () => user.email.isAllReceive !== 0);
    this.#button(this.btnRank, () => route(RANKS), () => services.rank.allReddot);

    Object.assign(this.grpActivity, host.isMobile ? COLUMN : { left: EDGE });
    this.actIconLayout.init();
    this.rectVeil.taps = 'exit';
    this.rectVeil.addComponent(Click).trigger = (event) => this.actIconLayout.tapBeside(event);
    this.grpActivity.addChild(this.actIconLayout.getDisplay());
    if (!user.rechargeAvaiable) this.btnMedal.removeSelf();
    this.limitActivityWidget.$setSkin('skins.LimitActivityWidgetSkin');
    this.limitActivityWidget.init();
    this.limitActivityWidget.right = 0;
    this.limitActivityWidget.unfoldsBy = (unfold) => inTurn('note', unfold);
    this.grpLimitActivity.addChild(this.limitActivityWidget);
  }

  /** Many events cover the base as a menu does. */
  override holds() {
    return this.rectVeil?.visible ? 'window' as const : undefined;
  }

  override open(): void {
    super.open();
    this.updateHandbook();
  }

  /** Players come back to a free view. */
  protected override leftStage(): void {
    super.leftStage();
    this.actIconLayout.fold();
  }

  /** Locked, the handbook doesn't say why: until it opens, there is no button. */
  @observer protected updateHandbook(): void {
    this.btnIllustrate.visible = this.btnIllustrate.inLayout = checkSystemOpenCondition(HANDBOOK, false);
  }

  @observer protected updateLocks(): void {
    for (const [lock, system] of [[this.imgLockRank, RANKING], [this.imgLockWork, WORKSHOP], [this.imgLockMedal, SEASON_PASS]] as const) {
      lock.visible = !checkSystemOpenCondition(system, false);
    }
  }

  @observer protected updateActivityList(): void {
    this.actIconLayout.updateActivities(services.activityView.availaActFacade);
  }

  @observer protected initBagComposePonent(): void {
    const { isShowHcMini, heroComposeList } = services.bag;
    if (this.heroComposeMini || !isShowHcMini || !heroComposeList.length) return;
    this.heroComposeMini = this.grpCompose.addChild(new services.ComposeReminder());
  }

  /** Unfolded, the icons of events reach down to where the reminder and the strip lie; many of them cover all the base. */
  @observer protected updateComposePlace(): void {
    const { isUnfolded, isTray } = this.actIconLayout;
    this.grpCompose.visible = this.grpLimitActivity.visible = !isUnfolded;
    this.rectVeil.visible = isUnfolded && isTray;
  }

  @observer protected updateLimitActivityWidget(): void {
    this.limitActivityWidget.update(user.levels.idleInfo?.qe);
  }

  @observer protected updateMedalTips(): void {
    void user.levels.chapter;
    if (this.medalTips || !checkSystemOpenCondition(SEASON_PASS, false)) return;
    this.medalTips = this.medalTipsGrp.addChild(new MedalTipsView());
  }

  #button(part: DisplayObject, tapped: () => unknown, listener: () => boolean, isGift?: () => boolean) {
    part.addComponent(Click).trigger = tapped;
    Object.assign(part.addComponent(Reddot), { isGift, listener });
  }
}

/** Until the list was opened since the last mail: something to read or to claim, also when nobody knows yet. */
function hasMail(): boolean {
  const { isOpenEmail, isAllRead, isAllReceive } = user.email;
  return !isOpenEmail && (isAllRead !== 0 || isAllReceive !== 0);
}
