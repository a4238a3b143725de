import { FunctionID } from '../boot/FunctionID.ts';
import { page } from '../boot/HostPage.ts';
import { platform } from '../boot/PlatformAdapter.ts';
import { BigNumUtils } from '../core/values/BigNumUtils.ts';
import { RechargeTabType } from '../core/kinds/featureKinds.ts';
import { checkSystemOpenCondition } from '../core/gates/gates.ts';
import { i18n } from '../core/i18n.ts';
import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { openView } from '../core/views.ts';
import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { host } from '../engine/host.ts';
import { observer, whenHere } from '../engine/state.ts';
import { stopTweens, tween } from '../engine/animation/tweens.ts';
import { App } from '../framework/App.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { Reddot } from '../framework/behaviors/Reddot.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import { RollingNumber, SCORE_MS } from '../ui/effects/RollingNumber.ts';
import { Layer } from '../ui/views/Layer.ts';
import { UIView } from '../ui/views/UIView.ts';

const WELFARE = 22;
const VIP = 72;
const RECHARGE = 71;
const VIP_LABEL = 161;
const MONTH_CARDS = 107;
const MEMBER_CARDS = 109;
const OUTSIDE = -8;
/** On the portrait. */
const BELOW_TITLE = 22;
const FOLLOW_WIDTH = 220;
const BLINK_MS = 500;

const recharge = (tab: number) => services.recharge.jumpToView(tab);

export interface HomeTopView extends Skins.HomeTopSkin {}

/** Who the player is and what they have. */
@UIDef('skins.HomeTopSkin', Layer.UI)
export class HomeTopView extends UIView {
  readonly #score = new RollingNumber(SCORE_MS);

  protected override init(): void {
    super.init();
    this.imgDiamond.source = 'i00001_png';
    this.imgGold.source = 'i00002_png';
    this.imgGiftCion.source = 'i00021_png';
    for (const plus of [this.imgAddImg1, this.imgAddImg2, this.imgAddImg3]) plus.source = 'zr_img_jh_png';
    if (host.isMobile) this.group.right = 0;

    // its book only sells
    this.#button(this.btnVip, () => checkSystemOpenCondition(VIP) && openView('VipPrivilegeView'));
    this.#button(this.btnCharge, () => recharge(RechargeTabType.GOLDVIVEW), () => services.recharge.hasAllRed, OUTSIDE);
    this.#button(
      this.avatar, () => openView('SettingMainView'), () => services.setting.isShowNoticeRed || services.appearance.getTitleIconRed,
    );
    this.avatar.getComponent(Reddot)!.top = BELOW_TITLE;
    this.#button(this.grpDiamond, () => recharge(RechargeTabType.GOLDVIVEW));
    this.#button(this.grpGold, () => services.welfare.openWelfare(), () => services.coinSupply.isRed, OUTSIDE);
    this.#button(this.grpGiftCion, () => recharge(RechargeTabType.GIFTCION));
    this.#button(this.btnMonth, () => route(MONTH_CARDS));
    this.#button(this.btnForever, () => route(MEMBER_CARDS));
    this.#button(this.btnAttention, () => this.#askFollowing());
  }

  /** Complete from the first frame on: observers follow one by one. */
  override open(): void {
    super.open();
    this.updateResource();
    this.updateAvatar();
    this.updateBtnView();
    void whenHere(() => this.updataCardEnter());
  }

  @observer protected updateResource(): void {
    const { resource } = user;
    this.labName.text = user.userInfo.name;
    this.labGold.text = BigNumUtils.format(resource.gold);
    this.labDiamond.text = BigNumUtils.format(resource.diamond);
    this.labGiftCion.text = BigNumUtils.format(resource.giftcoin);
    this.btnVip.label = i18n(VIP_LABEL, user.userVip.vipLevel);
    this.#score.show(user.userProperty.fightScore ?? 0, (score) => (this.bitmapScore.text = BigNumUtils.format(score)));
  }

  @observer protected updateAvatar(): void {
    this.avatar.setHead(user.appearance.headPicture);
    this.avatar.setTitle(user.appearance.titlePicture);
    this.avatar.setLv(user.level.level);
  }

  @observer protected updateBtnView(): void {
    void user.levels.chapter;
    this.btnVip.visible = this.btnVip.inLayout = user.rechargeAvaiable && checkSystemOpenCondition(VIP, false, true);
    this.btnCharge.visible = user.rechargeAvaiable && checkSystemOpenCondition(RECHARGE, false, true);
    // a plus promises that there is more to be had
    this.imgAddImg1.visible = checkSystemOpenCondition(WELFARE, false);
    this.imgAddImg2.visible = this.imgAddImg3.visible =
      user.rechargeAvaiable && checkSystemOpenCondition(RECHARGE, false);
  }

  @observer protected updataCardEnter(): void {
    const running = services.activityView.getActivityList();
    const cards: [DisplayObject, number][] = [
      [this.btnMonth, services.monthCard.activityId], [this.btnForever, services.membershipCard.activityId],
    ];
    for (const [button, activity] of cards) {
      button.visible = button.inLayout = user.rechargeAvaiable && running.includes(activity);
    }
  }

  /** One host wants its follow button over its own menu button. */
  @observer protected attention(): void {
    const place = platform.checkFuncON(FunctionID.vandoria) ? page.getMenuButtonClient?.() : undefined;
    const screen = page.getSystemInfo?.();
    this.btnAttention.visible = Boolean(place && screen);
    if (!place || !screen) return;
    const stage = App.StageUtils;
    Object.assign(this.btnAttention, {
      x: (place.left * stage.getWidth()) / screen.screenWidth,
      y: (place.top * stage.getHeight()) / screen.screenHeight,
      width: FOLLOW_WIDTH,
    });
  }

  #button(part: DisplayObject, tapped: () => unknown, red?: () => boolean, outside?: number) {
    part.addComponent(Click).trigger = tapped;
    if (!red) return;
    const dot = part.addComponent(Reddot);
    dot.listener = red;
    if (outside !== undefined) dot.top = dot.right = outside;
  }

  #askFollowing() {
    const button = this.btnAttention;
    page.QvSdk?.getFollowingStatus?.(({ follow }) => {
      stopTweens(button);
      button.visible = follow === 0;
      if (follow === 0) tween(button).to({ alpha: 0 }, BLINK_MS).to({ alpha: 1 }, BLINK_MS);
    });
  }
}
