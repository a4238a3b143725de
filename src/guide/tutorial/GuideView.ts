import { isInWindow, momentsNow } from '../../core/attention.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { viewOf } from '../../core/views.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { now } from '../../engine/loop.ts';
import type { FingerEvent } from '../../engine/events.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { isAwaited } from '../../framework/behaviors/Wait.ts';
import { BaseUiLayer } from '../../framework/views/BaseUiLayer.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { GuideForce, type GuideStep } from './GuideConfig.ts';
import { GuideFinger } from './GuideFinger.ts';
import { GuideHandItemRenderer } from './GuideHandItemRenderer.ts';
import { GuideTalkItemRenderer } from './GuideTalkItemRenderer.ts';
import { ANYWHERE, GuideUtils } from './GuideUtils.ts';

const TAP_MS = 200;
/** Who has seen the words of a step for so long has read them; and who has seen where to go for so long knows. */
const READ_MS = 8000;
const POINTS_MS = 40_000;
/** Windows over the layer of a soft step's target. */
const COVERS: Readonly<Record<string, readonly string[]>> = {
  [Layer.UI]: [Layer.UI_Main, Layer.UI_Main_Pop], [Layer.UI_Main]: [Layer.UI_Main_Pop],
};
const RING = { from: 5.3, mid: 3.3, to: 0.97, in: 210, out: 250, apart: 125 };

/** A boss comes, and the player sees it: what they were being shown waits. */
const isEntrance = () => services.battle.isBossComing && App.SceneMgr.getCurrScene() === SceneId.IDLE && !isInWindow();

export interface GuideView extends Skins.GuideSkin {}

/** The tutorial over the game: a hand at what comes next, and who explains it. */
@UIDef(
  ['skins.GuideSkin', 'skins.GuideHandItemRendererSkin', 'skins.GuideTalkItemRendererSkin', 'skins.GuideTipItemRendererSkin'],
  Layer.UI_Guide,
)
export class GuideView extends UIView {
  readonly hand = new GuideHandItemRenderer();
  readonly talk = new GuideTalkItemRenderer('skins.GuideTalkItemRendererSkin');
  readonly tip = new GuideTalkItemRenderer('skins.GuideTipItemRendererSkin');

  #recorded = 0;
  #holdsFight = false;
  /** For how long the player has seen a step, and when that was looked at last. */
  #seen = { step: 0, ms: 0 };
  #lookedAt = 0;

  /** A hand that helps whoever rests may be covered. One that only points holds nothing up but what can wait. */
  override holds() {
    return services.guide.judeGuideShow || !services.guide.isUnderWay ? undefined : 'guide' as const;
  }

  protected override init(): void {
    super.init();
    this.grpClick.addComponent(Click).trigger = (event) => this.onClick(event);
    for (const part of [this.grpClick, this.rectTip]) part.taps = 'exit';
    this.rectTip.addComponent(Click).trigger = () => services.guide.finishTip();
    this.btnSkip.addComponent(Click).trigger = () => GuideUtils.closeGuide();
  }

  override open(): void {
    super.open();
    this.grpError.visible = this.grpClick.visible = false;
    services.guide.isMoveFinish = false;
  }

  override close(): void {
    App.TimerMgr.remove(this.#check, this);
    this.#clear();
    for (const ring of this.#rings) stopTweens(ring);
    const { guide, open } = services;
    Object.assign(guide, { handData: undefined, talkData: undefined, tipData: undefined });
    open.updateShowByGuide(guide.lesson);
    this.#holdFight(false);
    super.close();
  }

  /** Another step has come. */
  @observer protected updateGuide(): void {
    const { observer: recorded } = user.guide;
    const { guide, open } = services;
    const { stepConf: step } = guide;
    // conditions may ask for what changes each second
    const shown = guide.handData?.isActive ? guide.handData.stepConf : undefined;
    const isShown = shown && shown.id === step?.id && shown.force === step.force && recorded === this.#recorded;
    this.#recorded = recorded;
    if (isShown) return;
    this.#clear();
    open.updateShowByGuide(guide.lesson);
    this.#holdFight(false);
    guide.isStopGuide = false;
    if (!step || guide.isWaiting(step)) {
      GuideUtils.stopPromiss();
      this.closeWidget();
      return;
    }
    GuideUtils.findGuideHand(step);
    App.TimerMgr.remove(this.#check, this);
    App.TimerMgr.doFrame(1, 0, this.#check, this);
  }

  /** The hand lies over its target, below the windows that may cover that. */
  @observer protected updateGuideHand(): void {
    const { handData, guideLayer } = services.guide;
    if (!handData || !guideLayer) return;
    const layer = guideLayer === Layer.UI_Guide ? this : LayerMgr.getLayer(guideLayer) ?? this;
    layer.addChild(this.hand);
    // a target that is found when a story has begun already shows nothing until that is over
    this.hand.visible = !services.guide.isInStory;
    this.hand.data = handData;
  }

  @observer protected updateGuideTalk(): void {
    const { talkData, isMoveFinish } = services.guide;
    if (!talkData || !isMoveFinish || !this.hand.parent) return;
    this.hand.parent.addChild(this.talk);
    this.talk.visible = this.hand.visible;
    this.talk.show(talkData, this.hand);
    services.guide.guideTalkLayer = this.hand.parent.name;
  }

  @observer protected updateGuideTip(): void {
    const { tipData } = services.guide;
    this.rectTip.visible = tipData !== undefined;
    if (!tipData) {
      this.tip.removeSelf();
      return;
    }
    this.addChild(this.tip);
    this.tip.show(tipData);
  }

  /** A tap beside what the hand points at shows where that is. */
  @UIUtils.limiter(TAP_MS)
  protected onClick(event: FingerEvent): void {
    const { guide } = services;
    if (!guide.handData) return;
    const { stageX, stageY } = event;
    const { stepConf: { finger, force }, target } = guide.handData;
    if (!guide.isMoveFinish) {
      // the player was faster than the hand
      const { x, y } = target.fromStage(stageX, stageY);
      if (target.stage && x >= 0 && x <= target.width && y >= 0 && y <= target.height) guide.doGuideClick(event);
      return;
    }
    if (!ANYWHERE.includes(finger)) this.#playErrorEff();
    else if (force === GuideForce.FORCE) guide.doGuideClick(event);
  }

  get #rings() {
    return [this.imgError1, this.imgError2, this.imgError3];
  }

  /** Each frame: is the target still there, and does nothing cover it? */
  #check() {
    const { guide } = services;
    const passed = now() - this.#lookedAt;
    this.#lookedAt = now();
    if (guide.givesWay()) return;
    const { handData } = guide;
    const shown = handData?.isActive ? handData.viewClass : undefined;
    const view = shown && viewOf(shown);
    const moment = momentsNow().at(-1);
    const isHidden = guide.isInStory || (moment !== undefined && moment !== view) || isEntrance();
    this.grpClick.visible = !isHidden && !guide.isThrough && !guide.isNew;
    // a list has made its rows anew, or the player has scrolled it
    const isInReach = !handData || !view?.stage || GuideUtils.follow(handData);
    const isFree = view?.stage !== undefined && isInReach && !this.#isCovered;
    if (this.stage && handData && !handData.isDone && !isHidden) {
      if (!isFree && GuideUtils.isAhead(handData.stepConf)) guide.dealHandFinish(handData.stepConf);
      else if (!view?.stage) guide.takeUp(handData);
    }
    // where a request is on its way, the button says so, and there is nothing to tap
    this.#setGuideShow(!isHidden && isFree && !(handData && (isAwaited(handData.target) || guide.isResting(handData.stepConf))));
    const holds = this.stage !== undefined && this.grpClick.visible && (this.hand.visible || this.tip.visible);
    if (holds !== this.#holdsFight) this.#holdFight(holds);
    if (this.hand.visible && handData) this.#see(handData.stepConf, passed);
  }

  /** Under a window, or its shade. */
  get #isCovered() {
    const { hand } = this;
    const layers = hand.parent?.parent?.children ?? [];
    const isShaded = layers.slice(layers.indexOf(hand.parent!)).some((layer) => {
      const shade = layer instanceof BaseUiLayer ? layer.shadowRect : undefined;
      return shade?.parent && (layer !== hand.parent || hand.parent.getChildIndex(shade) > hand.parent.getChildIndex(hand));
    });
    return isShaded || (COVERS[services.guide.guideLayer] ?? []).some((layer) => (LayerMgr.getLayer(layer)?.numChildren ?? 0) > 1);
  }

  /** The fight stands still only while players see the hand and can tap nothing else: whatever hides that lets it go on. */
  #holdFight(holds: boolean) {
    const { guide, battle, ad } = services;
    this.#holdsFight = holds;
    battle.updateBattleStopByGuide(holds ? guide.handData?.stepConf : undefined);
    void ad.checkAutoClickState(battle.isPaused);
  }

  #setGuideShow(isShown: boolean) {
    const { isMoveFinish, talkData, tipData } = services.guide;
    this.tip.visible = this.rectTip.visible = isShown && tipData !== undefined;
    this.hand.visible = isShown && !tipData;
    // in its first frame the hand has no place yet
    const isThere = this.hand.visible && isMoveFinish && this.hand.parent !== undefined;
    this.talk.visible = isThere && talkData !== undefined;
    if (!isThere) return;
    this.#layer();
    this.hand.follow();
    if (!this.talk.visible || !this.talk.parent) return;
    this.talk.place(this.hand);
    // nobody reads words under the number that rolls there
    const score = viewOf('AvatarScoreView')?.scoreGroup;
    this.talk.visible = !score?.stage || score.toStage(0, score.height).y < this.talk.toStage(0, 0).y;
  }

  /** A step that bars no way to a button goes by itself: first its words, then the hand. What something has covered is still to be seen. */
  #see(step: GuideStep, ms: number) {
    const { guide, open } = services;
    const isPointer = guide.isPointer(step);
    const isForced = step.force === GuideForce.FORCE;
    if ((isForced && step.finger !== GuideFinger.Zore) || !(isPointer || (this.talk.visible && this.talk.parent))) return;
    this.#seen = { step: step.id, ms: ms + (this.#seen.step === step.id ? this.#seen.ms : 0) };
    if (isPointer) {
      if (this.#seen.ms > POINTS_MS) guide.rest(step);
    } else if (this.#seen.ms > READ_MS && isForced) {
      // words that point at nothing lead on as if they were tapped
      guide.triggerHand(step);
    } else if (this.#seen.ms > READ_MS) {
      guide.talkData = undefined;
      guide.onlyPoint(step);
      open.updateShowByGuide(guide.lesson);
    }
  }

  /** Just above its target's view: whatever opens over that covers the hand too. */
  #layer() {
    const { hand } = this;
    const view = viewOf(services.guide.handData!.viewClass);
    if (!hand.parent || view?.parent !== hand.parent) return;
    const { children } = hand.parent;
    const above = children.indexOf(view) + 1;
    if (children.indexOf(hand) !== above) hand.parent.setChildIndex(hand, above);
  }

  #clear() {
    for (const part of [this.hand, this.talk, this.tip]) part.removeSelf();
    Object.assign(services.guide, { guideLayer: '', guideTalkLayer: '' });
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
