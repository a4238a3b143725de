import { MCComponent } from '../../core/clips/MCComponent.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { viewOf } from '../../core/views.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { isWide } from '../../engine/display/hits.ts';
import { CLIP_END, FingerEvent, TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_OUT } from '../../engine/events.ts';
import { now } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { pulseHint, restHint } from '../pulseHint.ts';
import { type Box, isRead, lossOf, partsSeen } from './freePlace.ts';
import { GuideForce } from './GuideConfig.ts';
import { fingerTargetMap } from './GuideConst.ts';
import { GuideFinger } from './GuideFinger.ts';
import type { GuideHandData } from './GuideViewModel.ts';

/** From its target: back and up, where its rings end; on and down, where its fingers do. */
export const REACH = { before: 60, behind: 92 };
/** How far the hand may be turned about its target, from below on the right: the first that hides nothing is taken. */
const TURNS = [0, 45, 90, -45, 135, -90, 180, -135];
const FARTHER = 0.1;
/** What it costs to leave the screen, and to move. */
const CUT = 20;
const KEPT = 1;
/** The finger's tip and the hand: how far their middles are from the target's, and half their size without the rims. */
const DRAWN = [{ away: 30, half: 8 }, { away: 66, half: 26 }];
/** The screen changes below it; slow phones feel each look. */
const LOOK_MS = 1000;
const MS_PER_PIXEL = 0.3;
const HELP = 7305;
const HELP_ROUNDS = 3;
const HELP_REST_MS = 2000;
/** On a long button the hand points at its end, and is small where that is low: its words, and what stands above them, can be read. */
const LONG = { ratio: 2, end: 0.85, least: 0.6, most: 0.75, height: 100 };

const around = (a: Box, b: Box): Box => ({
  left: Math.min(a.left, b.left), top: Math.min(a.top, b.top), right: Math.max(a.right, b.right), bottom: Math.max(a.bottom, b.bottom),
});

export interface GuideHandItemRenderer extends Skins.GuideHandItemRendererSkin {}

/** The hand: it goes to its target, and a tap on it is a tap on that. */
export class GuideHandItemRenderer extends ListRow<GuideHandData> {
  #clip: MCComponent | undefined;
  #lookedAt = -Infinity;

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
    const { least, most, height } = LONG;
    this.effectgp.scaleX = this.effectgp.scaleY = this.#isLong ? Math.min(most, Math.max(least, this.data.target.height / height)) : 1;
    if (now() - this.#lookedAt >= LOOK_MS) this.#turn();
  }

  /** The hand comes from where it hides least of what is read. */
  #turn() {
    const { stage, grpNorClick } = this;
    if (!stage) return;
    this.#lookedAt = now();
    const guide = viewOf('GuideView');
    const parts = partsSeen(stage, [this, guide, guide?.talk, viewOf('BattleView')?.raid]).filter(isRead);
    const foot = Math.min(stage.height, this.#foot);
    const costOf = (turn: number) => {
      const box = this.#handAt(turn);
      const isCut = box.left < 0 || box.top < 0 || box.right > stage.width || box.bottom > foot;
      return lossOf(parts, box) + TURNS.indexOf(turn) * FARTHER + (isCut ? CUT : 0) - (turn === grpNorClick.rotation ? KEPT : 0);
    };
    grpNorClick.rotation = TURNS.map((turn) => ({ turn, cost: costOf(turn) })).reduce((best, one) => (one.cost < best.cost ? one : best)).turn;
  }

  /** Where the hand itself lies on the stage when it is turned so far. */
  #handAt(turn: number): Box {
    const { scaleX: scale, width, height } = this.effectgp;
    const angle = ((turn + 45) * Math.PI) / 180;
    return DRAWN.map(({ away, half }) => {
      const { x, y } = this.toStage(width / 2 + away * scale * Math.cos(angle), height / 2 + away * scale * Math.sin(angle));
      return { left: x - half * scale, top: y - half * scale, right: x + half * scale, bottom: y + half * scale };
    }).reduce(around);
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
    const { force, finger } = this.data.stepConf;
    this.taps = force !== GuideForce.FORCE && !fingerTargetMap[finger]?.proto ? 'exit' : 'once';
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
    const rings = { left: x - REACH.before, top: y - REACH.before, right: x + REACH.before, bottom: y + REACH.before };
    const hand = around(rings, this.#handAt(this.grpNorClick.rotation));
    if (!target.stage || isWide(target)) return hand;
    const [from, to] = [target.toStage(0, 0), target.toStage(target.width, target.height)];
    return around(hand, { left: from.x, top: from.y, right: to.x, bottom: to.y });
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
    this.grpNorClick.rotation = 0;
    this.#lookedAt = -Infinity;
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
