import { FieldWatch } from '../../engine/skins/bindings.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { SCROLL_END, SCROLL_TOUCH, TOUCH_TAP } from '../../engine/events.ts';
import type { Group } from '../../engine/components/Group.ts';
import { List } from '../../engine/components/List.ts';
import { Scroller } from '../../engine/scrolling/Scroller.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { App } from '../../framework/App.ts';
import { pulse } from './arrowPulse.ts';
import { isAtEnd } from './isAtEnd.ts';
import { ScrollEvent } from './ScrollEvent.ts';

type Reached = (this: any, isBottom: true) => void;

/** Where the arrows lie when nothing else is said, and with `arrowAlign` 0. */
const ARROW_OFFSET = 0;
const UNALIGNED_OFFSET = -12;
const INITIAL_OFFSET = -30;
const FIRST_LOOK_TICKS = 10;
const FIRST_UPDATE_MS = 100;
const PAGE_MS = 200;
const TO_TOP_MS = 1000;

/** A vertical scroller with an arrow above and below, which page it. `ScrollEvent` tells where it rests. */
export class CCScroller extends Scroller {
  static readonly REACH_START = ScrollEvent.REACH_START;
  static readonly REACH_END = ScrollEvent.REACH_END;
  static readonly REACH_RANGE = ScrollEvent.REACH_RANGE;

  declare btnUp: DisplayObject;
  declare btnDown: DisplayObject;
  /** False keeps both arrows hidden. */
  arrowShow = true;
  /** Once the bottom has been reached. */
  bBottom = false;
  /** How often the finger has moved the content since it last rested. */
  moveCount = 0;
  btnUpTop = 0;
  btnDownBottom = 0;
  #arrowAlign = 1;
  #hasArrows = true;
  #reached: { handler: Reached; owner: unknown } | undefined;
  #watch: FieldWatch | undefined;

  constructor() {
    super();
    this.skinName = 'skins.CScroller';
  }

  get arrowAlign(): number {
    return this.#arrowAlign;
  }

  set arrowAlign(value: number) {
    this.#arrowAlign = value;
    this.#placeArrows();
  }

  /** To the top, and the arrows as at first. */
  init(): void {
    this.stopAnimation();
    if (this.viewport) this.viewport.scrollV = 0;
    this.btnUp.visible = this.btnDown.visible = false;
    this.setUpBtn(INITIAL_OFFSET);
    this.setDownBtn(INITIAL_OFFSET);
    App.TimerMgr.doFrame(FIRST_LOOK_TICKS, 1, this.endScroller, this);
    this.#watch?.stop();
    if (this.viewport instanceof List) this.#watch = new FieldWatch(this.viewport, 'source', () => this.displayEmptyContent());
  }

  /** Called with true whenever the bottom is reached. */
  setObjFuc(owner: unknown, handler: Reached): void {
    this.#reached = { owner, handler };
  }

  setUpBtn(offset: number): void {
    this.btnUpTop = offset;
    this.#placeArrows();
  }

  setDownBtn(offset: number): void {
    this.btnDownBottom = offset;
    this.#placeArrows();
  }

  /** Ends a running throw, and the arrows' pulse. */
  override stopAnimation(): void {
    super.stopAnimation();
    // also called before there are arrows
    for (const arrow of [this.btnUp, this.btnDown]) if (arrow) stopTweens(arrow);
  }

  /** Brings an item of the list into view, as the lowest one. */
  scrollTo(list: List, index: number, animate = false, duration = PAGE_MS): void {
    list.layoutNow();
    const count = list.source?.length ?? 0;
    if (index < 0 || index >= count) return;
    const scrollV = Math.max(0, (index + 1) * (list.contentHeight / count) - this.height);
    stopTweens(list);
    if (animate) tween(list).to({ scrollV }, duration);
    else list.scrollV = scrollV;
  }

  scrollTween(target: Group): void {
    tween(target).to({ scrollV: 0 }, TO_TOP_MS, ease.quadOut);
  }

  enableArrow(): void {
    this.#hasArrows = true;
    App.TimerMgr.doTimer(FIRST_UPDATE_MS, 1, this.updateBtn, this);
    for (const [object, type, handler] of this.#listeners) object.on(type, handler, this);
  }

  disableArrow(): void {
    this.#hasArrows = false;
    this.btnUp.visible = this.btnDown.visible = false;
    App.TimerMgr.remove(this.updateBtn, this);
    for (const [object, type, handler] of this.#listeners) object.remove(type, handler, this);
  }

  updateBtn(): void {
    if (!this.#hasArrows) return;
    if (!this.viewport) {
      this.btnUp.visible = false;
      this.btnDown.visible = true;
      return;
    }
    if (this.#isAtBottom && this.viewport.scrollV > 0) {
      this.bBottom = true;
      this.#reached?.handler.call(this.#reached.owner, true);
    }
    this.endScroller();
  }

  /** Each arrow shows while there is more that way. */
  endScroller(): void {
    const { btnUp, btnDown, viewport } = this;
    const isShown = this.arrowShow && this.#hasArrows;
    btnUp.visible = isShown && (viewport?.scrollV ?? 0) > 0;
    btnDown.visible = isShown && !this.#isAtBottom;
    pulse(btnUp);
    pulse(btnDown);
  }

  /** Overridable: the list has got another source. */
  displayEmptyContent(): void {}

  protected override childrenCreated(): void {
    super.childrenCreated();
    Object.assign(this, { policyV: 'auto', policyH: 'off', bounces: true });
    if (this.scrollBarV) this.scrollBarV.autoHide = false;
    if (this.#hasArrows) this.enableArrow();
    else this.disableArrow();
    this.init();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    pulse(this.btnUp);
    pulse(this.btnDown);
  }

  protected override leftStage(): void {
    super.leftStage();
    for (const object of [this, this.btnUp, this.btnDown]) stopTweens(object);
  }

  get #listeners(): [DisplayObject, string, () => void][] {
    return [
      [this, SCROLL_END, this.#rested],
      [this, SCROLL_TOUCH, this.#moved],
      [this.btnUp, TOUCH_TAP, this.#pageUp],
      [this.btnDown, TOUCH_TAP, this.#pageDown],
    ];
  }

  get #isAtBottom() {
    const { viewport, height } = this;
    return !viewport || isAtEnd(viewport.scrollV, height, viewport.contentHeight);
  }

  #placeArrows() {
    const offset = this.#arrowAlign ? ARROW_OFFSET : UNALIGNED_OFFSET;
    this.btnUp.top = this.btnUpTop || offset;
    this.btnDown.bottom = this.btnDownBottom || offset;
  }

  #moved() {
    this.moveCount++;
  }

  #rested() {
    const { REACH_START, REACH_END, REACH_RANGE } = ScrollEvent;
    const isAtTop = (this.viewport?.scrollV ?? 0) <= 0;
    const isDraggedDown = this.#isAtBottom && this.moveCount > 0;
    this.dispatch(new ScrollEvent(isAtTop ? REACH_START : isDraggedDown ? REACH_END : REACH_RANGE));
    this.updateBtn();
    this.moveCount = 0;
  }

  #pageUp() {
    this.#page(-1);
  }

  #pageDown() {
    this.#page(1);
  }

  #page(direction: number) {
    const { viewport } = this;
    if (!viewport) return;
    const end = viewport.contentHeight - viewport.height;
    viewport.scrollV = Math.max(0, Math.min(viewport.scrollV + direction * viewport.height, end));
    this.endScroller();
  }
}

registerSkinClass('CCScroller', CCScroller);
