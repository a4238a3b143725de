import { isInWindow } from '../../core/attention.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { viewOf } from '../../core/views.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { isUnderFinger } from '../../engine/display/hits.ts';
import { handOn } from '../../engine/display/taps.ts';
import type { FingerEvent } from '../../engine/events.ts';
import { now } from '../../engine/loop.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { isAwaited } from '../../framework/behaviors/Wait.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { GuideForce } from './GuideConfig.ts';
import { GuideHandItemRenderer } from './GuideHandItemRenderer.ts';
import { GuideTalkItemRenderer } from './GuideTalkItemRenderer.ts';

const LOOK_FRAMES = 5;
const RING = { from: 5.3, mid: 3.3, to: 0.97, in: 210, out: 250, apart: 125 };

export interface GuideView extends Skins.GuideSkin {}

/** The tutorial over the game: a hand at what comes next, and who explains it. Taps go through both. */
@UIDef(['skins.GuideSkin', 'skins.GuideHandItemRendererSkin', 'skins.GuideTalkItemRendererSkin'], Layer.UI_Guide)
export class GuideView extends UIView {
  readonly hand = new GuideHandItemRenderer();
  readonly talk = new GuideTalkItemRenderer();
  readonly tip = new GuideTalkItemRenderer();
  #lookedAt = 0;

  /** A hand that helps whoever rests may be covered. */
  override holds() {
    return services.guide.handData && !services.guide.judeGuideShow ? 'guide' as const : undefined;
  }

  protected override init(): void {
    super.init();
    for (const part of [this.hand, this.talk, this.tip]) this.addChild(part);
    this.grpClick.addComponent(Click).trigger = (event) => this.onClick(event);
    // what lies below the words is there to be tapped
    this.talk.touchEnabled = this.talk.touchChildren = false;
    this.rectTip.taps = 'exit';
    this.rectTip.addComponent(Click).trigger = () => services.guide.finishTip();
  }

  override open(): void {
    super.open();
    this.grpError.visible = false;
    this.#lookedAt = now();
    App.TimerMgr.doFrame(LOOK_FRAMES, 0, this.#look, this);
    App.TimerMgr.doFrame(1, 0, this.#follow, this);
  }

  override close(): void {
    for (const step of [this.#look, this.#follow]) App.TimerMgr.remove(step, this);
    for (const ring of this.#rings) stopTweens(ring);
    super.close();
  }

  #look() {
    const passed = now() - this.#lookedAt;
    this.#lookedAt = now();
    services.guide.look(passed);
    if (!user.guide.gs?.length) this.closeWidget();
  }

  @observer protected updateGuide(): void {
    const { handData, talkData, tipData } = services.guide;
    this.grpClick.visible = handData?.stepConf.force === GuideForce.FORCE;
    this.tip.visible = this.rectTip.visible = tipData !== undefined;
    // at the front the entrances need her place when they are unfolded
    this.talk.visible = talkData !== undefined && (isInWindow() || !viewOf('BattleView')?.actIconLayout?.isUnfolded);
    if (tipData) this.tip.show(tipData, handData!.target);
    if (talkData) this.talk.show(talkData, handData!.target);
  }

  @observer protected updateGuideHand(): void {
    const { handData } = services.guide;
    if (handData) this.hand.data = handData;
    this.#follow();
  }

  #follow() {
    const { handData, tipData, isMoveFinish } = services.guide;
    // where a request is on its way, the button says so, and there is nothing to tap
    this.hand.visible = handData !== undefined && !tipData && !isAwaited(handData.target);
    if (isMoveFinish) this.hand.follow();
  }

  /** While the player can tap nothing else: a tap beside what the hand points at shows where that is. */
  protected onClick(event: FingerEvent): void {
    const { target } = services.guide.handData!;
    if (!isUnderFinger(target, event)) this.#playErrorEff();
    else if (target !== this.grpClick) handOn(target, { x: event.stageX, y: event.stageY });
  }

  get #rings() {
    return [this.imgError1, this.imgError2, this.imgError3];
  }

  #playErrorEff() {
    const { grpError, hand } = this;
    Object.assign(grpError, { x: hand.x, y: hand.y, visible: true });
    this.#rings.forEach((ring, index) => {
      stopTweens(ring);
      const chain = tween(ring).set({ scaleX: RING.from, scaleY: RING.from, alpha: 0 }).wait(index * RING.apart)
        .to({ alpha: 1, scaleX: RING.mid, scaleY: RING.mid }, RING.in, ease.quadOut)
        .to({ alpha: 0, scaleX: RING.to, scaleY: RING.to }, RING.out);
      if (index === 2) chain.call(() => (grpError.visible = false));
    });
  }
}
