import { MCComponent } from '../../core/clips/MCComponent.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { viewOf } from '../../core/views.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { isWide } from '../../engine/display/hits.ts';
import { takesEveryTap } from '../../engine/display/tapMarks.ts';
import { CLIP_END, FingerEvent, TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_OUT } from '../../engine/events.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { pulseHint, restHint } from '../pulseHint.ts';
import type { Box } from './freePlace.ts';
import { GuideForce } from './GuideConfig.ts';
import { fingerTargetMap } from './GuideConst.ts';
import { GuideFinger } from './GuideFinger.ts';
import type { GuideHandData } from './GuideViewModel.ts';

/** From its target: back and up, where its rings end; on and down, where its fingers do. */
export const REACH = { before: 60, behind: 92 };
const MS_PER_PIXEL = 0.3;
const HELP = 7305;
const HELP_ROUNDS = 3;
const HELP_REST_MS = 2000;
/** On a long button the hand is smaller and points at its end: its words, and the price above them, can be read. */
const LONG = { ratio: 2.5, end: 0.85, scale: 0.75 };

export interface GuideHandItemRenderer extends Skins.GuideHandItemRendererSkin {}

/** The hand: it goes to its target, and a tap on it is a tap on that. */
export class GuideHandItemRenderer extends ListRow<GuideHandData> {
  #clip: MCComponent | undefined;

  constructor() {
    super();
    this.skinName = 'skins.GuideHandItemRendererSkin';
    Object.assign(this, { anchorOffsetX: this.width / 2, anchorOffsetY: this.height / 2 });
    this.addComponent(Click).trigger = (event) => services.guide.doGuideClick(event);
    this.on(TOUCH_BEGIN, () => this.#press(TOUCH_BEGIN), this);
    // a button that a finger slides off would take that for a tap
    for (const type of [TOUCH_END, TOUCH_CANCEL, TOUCH_OUT]) this.on(type, () => this.#press(TOUCH_END), this);
  }

  /** What it points at looks pressed while the hand is. */
  #press(type: string) {
    const { target, isActive } = this.data;
    if (isActive && target.stage) target.dispatch(new FingerEvent(type));
  }

  /** Where its target is now. */
  follow(): void {
    Object.assign(this, this.#place());
    Object.assign(this.rectTarget, this.#reach());
    this.effectgp.scaleX = this.effectgp.scaleY = this.#isLong ? LONG.scale : 1;
    // at the right edge the hand comes from the left, and right above the bar from above
    const { x, y } = this.toStage(this.grpHand.x + this.grpHand.width, this.grpHand.y + this.grpHand.height);
    const isAtEdge = x > App.StageUtils.getWidth();
    const isAtFoot = y > this.#foot;
    Object.assign(this.grpNorClick, isAtEdge ? { scaleX: -1, x: this.width } : { scaleX: 1, x: 0 });
    Object.assign(this.grpNorClick, isAtFoot ? { scaleY: -1, y: this.height } : { scaleY: 1, y: 0 });
  }

  /** Where the bar begins that lies over the hand. */
  get #foot() {
    const bar = viewOf('BottomNavigateView');
    const layers = this.parent?.parent?.children ?? [];
    const isBelow = bar?.stage && layers.indexOf(this.parent!) < layers.indexOf(bar.parent!);
    return isBelow ? bar.container.toStage(0, 0).y : Infinity;
  }

  protected override dataChanged(): void {
    this.#rest();
    // what only leads on or back buys nothing: no row of taps is kept from it
    const { force, finger } = this.data.stepConf;
    takesEveryTap(this, force !== GuideForce.FORCE && !fingerTargetMap[finger]?.proto);
    this.#takesTaps(false);
    const to = this.#place();
    const distance = Math.hypot(to.x - this.x, to.y - this.y);
    tween<DisplayObject>(this).to(to, distance * MS_PER_PIXEL).call(() => this.#arrive());
  }

  protected override leftStage(): void {
    super.leftStage();
    stopTweens(this);
    this.#rest();
    if (this.data) this.data.isActive = false;
  }

  #place() {
    const { target } = this.data;
    if (!target.stage || !this.parent) return { x: this.x, y: this.y };
    const { x, y } = target.toStage(target.width * (this.#isLong ? LONG.end : 0.5), target.height / 2);
    return this.parent.fromStage(x, y);
  }

  get #isLong() {
    const { target: { width, height } } = this.data;
    return width > height * LONG.ratio;
  }

  /** What must stay free for it: the hand with its rings, and what it points at. On the stage. */
  get room(): Box {
    const { target } = this.data;
    const { x, y } = this.parent!.toStage(this.x, this.y);
    const hand = { left: x - REACH.before, top: y - REACH.before, right: x + REACH.behind, bottom: y + REACH.behind };
    if (!target.stage || isWide(target)) return hand;
    const [from, to] = [target.toStage(0, 0), target.toStage(target.width, target.height)];
    return {
      left: Math.min(hand.left, from.x), top: Math.min(hand.top, from.y), right: Math.max(hand.right, to.x), bottom: Math.max(hand.bottom, to.y),
    };
  }

  /** Where its taps count: on all of the target while the player can tap nothing else, as on the button itself. */
  #reach() {
    const { target } = this.data;
    const { width, height } = this;
    if (!target.stage || services.guide.isThrough) return { x: 0, y: 0, width, height };
    const [from, to] = [target.toStage(0, 0), target.toStage(target.width, target.height)].map(({ x, y }) => this.fromStage(x, y));
    const [x, y] = [Math.min(0, from.x), Math.min(0, from.y)];
    return { x, y, width: Math.max(width, to.x) - x, height: Math.max(height, to.y) - y };
  }

  /** On its way it lies over what the player taps, such as the button that it has just left. */
  #takesTaps(isThere: boolean) {
    this.touchEnabled = this.touchChildren = isThere;
  }

  #arrive() {
    this.follow();
    this.#takesTaps(true);
    this.effectgp.visible = this.data.stepConf.finger !== GuideFinger.Zore;
    if (this.effectgp.visible && services.guide.judeGuideShow) this.#help();
    else this.#pulse();
    services.guide.isMoveFinish = true;
  }

  /** For who did nothing for a while: every now and then. */
  #help() {
    this.grpBattleClick.visible = true;
    this.labDes.text = i18n(HELP);
    this.#clip = MCComponent.obtain('xszy_mc_dj', HELP_ROUNDS);
    this.#clip.movieClip.once(CLIP_END, this.#pause, this);
    this.grpEff.addChild(this.#clip.movieClip);
  }

  #pause() {
    App.TimerMgr.doTimer(HELP_REST_MS, 1, this.#help, this);
  }

  #pulse() {
    this.grpNorClick.visible = true;
    pulseHint(this.#hint);
  }

  get #hint() {
    return { rings: [this.imgBg1, this.imgBg2], hand: this.grpHand, glow: this.imgHand2 } as const;
  }

  #rest() {
    this.grpNorClick.visible = this.grpBattleClick.visible = false;
    restHint(this.#hint);
    App.TimerMgr.remove(this.#help, this);
    this.#clip?.movieClip.remove(CLIP_END, this.#pause, this);
    MCComponent.release(this.#clip);
    this.#clip = undefined;
  }
}
