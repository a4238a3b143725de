import { EventMgr } from '../boot/EventMgr.ts';
import { GameEvent } from '../core/GameEvent.ts';
import { checkSystemOpenCondition } from '../core/gates/gates.ts';
import { i18n } from '../core/i18n.ts';
import { MCComponent } from '../core/clips/MCComponent.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { Component } from '../engine/components/Component.ts';
import { Group } from '../engine/components/Group.ts';
import { TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_OUT } from '../engine/events.ts';
import { observer } from '../engine/state.ts';
import { stopTweens, tween } from '../engine/animation/tweens.ts';
import { UiImage } from '../engine/components/UiImage.ts';
import { App } from '../framework/App.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { ObserverBehavior } from '../framework/behaviors/ObserverBehavior.ts';
import { Reddot } from '../framework/behaviors/Reddot.ts';
import { type Building, type BuildName, BUILDINGS } from './buildings.ts';

const LEGION = 17;
const PATROL_MS = 3000;
/** Where the fort's patrol turns round, and how it looks on its way back. */
const PATROL_END = { x: 238, y: 136 };
const PATROL_BACK = 'zjm_mc_xlb6gex';
/** Around the sign, up to the building. */
const SIGN_MARGIN = { side: 8, above: 14, below: 8 };
const BUBBLE = { low: 20, ms: 1000 };

const place = (part: Group, [x, y, width, height]: readonly number[]) => Object.assign(part, { x, y, width, height });

export interface HomeBuild extends Skins.HomeBuildSkin {}

/** A building of the base: the way to one system, dark and locked until that opens. */
export class HomeBuild extends Component {
  readonly #building: Building;
  #effect: MCComponent | undefined;
  #bobbing = 0;

  constructor(name: BuildName) {
    super();
    this.#building = BUILDINGS[name];
    Object.assign(this, { name, width: '100%', height: '100%' });
    this.skinName = 'skins.HomeBuildSkin';
    this.grpTouch.on(TOUCH_BEGIN, this.#press, this);
    for (const type of [TOUCH_END, TOUCH_CANCEL, TOUCH_OUT]) this.grpTouch.on(type, this.#release, this);
    this.icon.addComponent(Click).trigger = () => user.legionScience.helpFriSpeedScienstudy();
    this.addComponent(ObserverBehavior);
    this.init();
  }

  get systemId(): number {
    return this.#building.systemId;
  }

  init(): void {
    const { title, picture, tap, isRed, isGift } = this.#building;
    this.labelDisplay.text = title === undefined ? '' : i18n(title);
    this.iconDisplay.source = picture;
    // it only leads on
    this.grpTouch.taps = 'exit';
    this.grpTouch.addComponent(Click).trigger = tap;
    Object.assign(this.imgTitle.addComponent(Reddot), { isGift, listener: isRed });
    this.initTitle();
  }

  initTitle(): void {
    const { title, buildTitlePos: { x, y } } = this.#building;
    this.grpTitle.visible = title !== undefined;
    Object.assign(this.grpTitle, { x, y });
    Object.assign(this.imgLock, { x: x + (this.grpTitle.width - this.imgLock.width) / 2, y: y - this.imgLock.height });
    this.#coverBody();
    const { source, x: left, y: top } = this.iconDisplay;
    const outline = Object.assign(new UiImage(source), { x: left, y: top, touchEnabled: false });
    this.grpDark.addChild(outline);
    this.rectMask.mask = outline;
  }

  /** It will not be shown again. */
  dispose(): void {
    MCComponent.release(this.#effect);
    this.#effect = undefined;
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#patrol();
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#parkBubble();
    stopTweens(this.grpEff);
  }

  @observer protected updateBtnLock(): void {
    const isLocked = this.#isLocked;
    this.imgLock.visible = this.imgLock.inLayout = this.rectMask.visible = isLocked;
    if (!isLocked && !this.#effect) this.#showEffect();
  }

  /** Members of the legion wait for help with their research. */
  @observer protected handleScience(): void {
    this.#parkBubble();
    if (this.systemId !== LEGION || !services.legionScience.scienHelpDatas.some(({ b }) => !b)) return;
    this.icon.visible = true;
    this.#bobbing = App.TimerMgr.doFrame(1, 1, () => {
      const { low, ms } = BUBBLE;
      tween(this.icon, { loop: true }).to({ y: 0 }, ms).to({ y: low }, ms);
      EventMgr.inst.event(GameEvent.SHOW_OPEN_TWEEN);
    }, this)!;
  }

  /** Building, sign and what lies between them take taps as one. */
  #coverBody() {
    const [body, ...more] = this.#building.bodies;
    if (!body) return;
    place(this.grpClick, body);
    for (const part of more) this.grpTouch.addChildAt(place(new Group(), part), 0);
    const { x, y, width, height } = this.grpTitle;
    const { side, above, below } = SIGN_MARGIN;
    this.grpTouch.addChildAt(place(new Group(), [x - side, y - above, width + 2 * side, height + above + below]), 0);
  }

  get #isLocked() {
    return !checkSystemOpenCondition(this.systemId, false);
  }

  #press() {
    this.rectMask.visible = true;
  }

  #release() {
    this.rectMask.visible = this.#isLocked;
  }

  #parkBubble() {
    App.TimerMgr.removeByHandler(this.#bobbing);
    stopTweens(this.icon);
    Object.assign(this.icon, { visible: false, y: BUBBLE.low });
  }

  #showEffect() {
    const { buildEffMcSource, buildEffPos, isGlowing } = this.#building;
    const effect = (this.#effect = MCComponent.obtain(buildEffMcSource, -1));
    effect.movieClip.blendMode = isGlowing ? 'add' : 'normal';
    this.grpEff.addChild(effect.movieClip);
    Object.assign(this.grpEff, buildEffPos);
    this.#patrol();
  }

  /** Around the fort, there and back without end. */
  #patrol() {
    const effect = this.#effect;
    if (!effect || this.name !== 'btnFort') return;
    const { buildEffPos: start, buildEffMcSource: there } = this.#building;
    const face = (clip: string) => {
      effect.source = clip;
    };
    tween(this.grpEff, { loop: true })
      .set(start)
      .call(() => face(there)).to(PATROL_END, PATROL_MS)
      .call(() => face(PATROL_BACK)).to(start, PATROL_MS);
  }
}
