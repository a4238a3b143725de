import { Component } from '../components/Component.ts';
import { callListeners, type DisplayEvent } from '../Dispatcher.ts';
import { type FingerEvent, PROPERTY, SCROLL_CHANGE, SCROLL_END, SCROLL_START, SCROLL_TOUCH, THROW, TOUCH_BEGIN } from '../events.ts';
import type { Group } from '../components/Group.ts';
import { arranged, own } from '../display/own.ts';
import { holdOnly } from '../display/touches.ts';
import { flash, type ScrollBar, showPlace } from './ScrollBar.ts';
import { throwTarget, TouchScroll } from './TouchScroll.ts';

type Policy = 'auto' | 'on' | 'off';

/** What a `THROW` event brings as its data; a listener may change `to`. */
export interface Throw { vertical: boolean; from: number; to: number }

/** Content that has no further to go is slow enough to be tapped. */
const NEARLY_THERE = 40;
const FILLED = { left: 0, right: 0, top: 0, bottom: 0 };
const UNSET = { left: undefined, right: undefined, top: undefined, bottom: undefined };

/** Lets the finger move what lies in its box. */
export class Scroller extends Component {
  policyH: Policy = 'auto';
  policyV: Policy = 'auto';
  enabled = true;
  declare scrollBarV?: ScrollBar;
  /** Whether the finger has moved the content since it went down. */
  movedByTouch = false;
  /** One for each axis; a subclass may put its own in. */
  touchH: TouchScroll;
  touchV: TouchScroll;
  #viewport: Group | undefined;
  #bounces = true;
  #throwSpeed = 1;
  /** Between the start of a movement and its end. */
  #isMoving = false;
  /** While it sets the content's offset itself. */
  #isPlacing = false;

  constructor() {
    super();
    this.touchH = new TouchScroll(this.horizontalUpdateHandler, this.horizontalEndHandler, this);
    this.touchV = new TouchScroll(this.verticalUpdateHandler, this.verticalEndHanlder, this);
    this[own].taker = {
      wants: (across, down) => this.enabled && ((across !== 0 && this.#canMove('H')) || (down !== 0 && this.#canMove('V'))),
      take: (x, y) => this.#take(x, y),
      follow: (x, y) => this.#follow(x, y),
      release: () => this.#release(),
    };
  }

  /** The scrolled group or list. It fills the scroller, and is cut at its box. */
  get viewport(): Group | undefined {
    return this.#viewport;
  }

  set viewport(value: Group | undefined) {
    const old = this.#viewport;
    if (old === value) return;
    this.stopAnimation();
    this.#viewport = value;
    if (old) {
      old.remove(PROPERTY, this.#placed, this);
      old[own].clipped = false;
      old[own].leaveUndrawn(0, 0);
      Object.assign(old, UNSET);
      this.removeChild(old);
    }
    if (value) {
      value[own].clipped = true;
      Object.assign(value, FILLED);
      this.addChildAt(value, 0);
      value.on(PROPERTY, this.#placed, this);
    }
  }

  /** Heights of what lies over the upper and the lower edge: the content isn't drawn there, but scrolls as ever. */
  cover(above: number, below: number): void {
    this.#viewport?.[own].leaveUndrawn(above, below);
  }

  /** Whether the content can be pulled past its ends. */
  get bounces(): boolean {
    return this.#bounces;
  }

  set bounces(value: boolean) {
    this.#bounces = this.touchH.bounces = this.touchV.bounces = value;
  }

  /** Scales how far a fling goes, 0 for none. */
  get throwSpeed(): number {
    return this.#throwSpeed;
  }

  set throwSpeed(value: number) {
    this.#throwSpeed = this.touchH.throwSpeed = this.touchV.throwSpeed = value;
  }

  override get skinName(): string | undefined {
    return super.skinName;
  }

  /** The parts, arrows or a bar, lie above the content. */
  override set skinName(value: string | undefined) {
    super.skinName = value;
    if (this.#viewport) this.setChildIndex(this.#viewport, 0);
  }

  override [arranged]() {
    super[arranged]();
    this.#showBar();
  }

  override [callListeners](event: DisplayEvent, capture: boolean) {
    if (event.type === TOUCH_BEGIN && capture) this.#catch(event as FingerEvent);
    super[callListeners](event, capture);
  }

  /** The finger that moved it stays behind. */
  protected override leftStage() {
    super.leftStage();
    if (this.touchH.isStarted() || this.touchV.isStarted()) this.#release();
  }

  /** Ends a running throw where it is, without an event. */
  stopAnimation(): void {
    this.touchH.stop();
    this.touchV.stop();
    this.#isMoving = false;
  }

  /** For `TouchScroll`: listeners may send a throw elsewhere. */
  [throwTarget](scroll: TouchScroll, from: number, to: number): number {
    const event: Throw = { vertical: scroll === this.touchV, from, to };
    this.dispatchEventWith(THROW, false, event);
    return event.to;
  }

  protected horizontalUpdateHandler(position: number): void {
    this.#place('scrollH', position);
  }

  protected horizontalEndHandler(): void {
    this.#rest();
  }

  protected verticalUpdateHandler(position: number): void {
    this.#place('scrollV', position);
  }

  protected verticalEndHanlder(): void {
    this.#rest();
  }

  get #maximumH() {
    const viewport = this.#viewport;
    return viewport ? Math.max(0, viewport.contentWidth - viewport.width) : 0;
  }

  get #maximumV() {
    const viewport = this.#viewport;
    return viewport ? Math.max(0, viewport.contentHeight - viewport.height) : 0;
  }

  #canMove(axis: 'H' | 'V') {
    const policy = axis === 'H' ? this.policyH : this.policyV;
    if (!this.#viewport || policy === 'off') return false;
    return policy === 'on' || (axis === 'H' ? this.#maximumH : this.#maximumV) > 0;
  }

  /** A finger on content that flies holds it; content that returns from beyond its ends goes on. */
  #catch({ touchId }: FingerEvent) {
    const { scrollH = 0, scrollV = 0 } = this.#viewport ?? {};
    const isInside = this.touchH.covers(scrollH, this.#maximumH) && this.touchV.covers(scrollV, this.#maximumV);
    if (!this.#isMoving || !isInside) return;
    if (Math.max(this.touchH.wayLeft, this.touchV.wayLeft) > NEARLY_THERE) holdOnly(touchId);
    this.#halt();
  }

  #halt() {
    this.touchH.stop();
    this.touchV.stop();
    this.#rest();
  }

  #take(x: number, y: number) {
    this.stopAnimation();
    this.movedByTouch = true;
    this.#isMoving = true;
    const point = this.fromStage(x, y);
    if (this.#canMove('H')) this.touchH.start(point.x);
    if (this.#canMove('V')) this.touchV.start(point.y);
    this.dispatchEventWith(SCROLL_START);
  }

  #follow(x: number, y: number) {
    const viewport = this.#viewport;
    if (!viewport || !this.stage) return;
    const point = this.fromStage(x, y);
    // an axis may have been finished by code
    if (this.touchH.isStarted()) this.touchH.update(point.x, this.#maximumH, viewport.scrollH);
    if (this.touchV.isStarted()) this.touchV.update(point.y, this.#maximumV, viewport.scrollV);
    this.dispatchEventWith(SCROLL_TOUCH);
  }

  #release() {
    this.movedByTouch = false;
    const { scrollH = 0, scrollV = 0 } = this.#viewport ?? {};
    // both, before either can say that all is at rest
    const [isH, isV] = [this.touchH.isStarted(), this.touchV.isStarted()];
    if (isH) this.touchH.finish(scrollH, this.#maximumH);
    if (isV) this.touchV.finish(scrollV, this.#maximumV);
  }

  #place(offset: 'scrollH' | 'scrollV', position: number) {
    this.#isPlacing = true;
    if (this.#viewport) this.#viewport[offset] = position;
    this.#isPlacing = false;
    this.scrollBarV?.[flash]();
    this.dispatchEventWith(SCROLL_CHANGE);
  }

  /** Content that code has moved, or that has shrunk, flies no further. */
  #placed() {
    if (!this.#isPlacing && (this.touchH.isPlaying() || this.touchV.isPlaying())) this.#halt();
    this.#showBar();
  }

  /** After a layout, and whenever the offset changes. */
  #showBar() {
    const viewport = this.#viewport;
    if (viewport) this.scrollBarV?.[showPlace](viewport.height, viewport.scrollV, viewport.contentHeight);
  }

  #rest() {
    const isBusy = [this.touchH, this.touchV].some((touch) => touch.isStarted() || touch.isPlaying());
    if (isBusy || !this.#isMoving) return;
    this.#isMoving = false;
    this.dispatchEventWith(SCROLL_END);
  }
}
