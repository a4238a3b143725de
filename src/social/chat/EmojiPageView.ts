import { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import {
  type FingerEvent, TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_MOVE, TOUCH_OUT,
} from '../../engine/events.ts';
import { now } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';

export const ListDirection = { horizontal: 0, vertical: 1 } as const;

/** A page, which may rest while it waits for its next use. */
type PageView = DisplayObject & { pause?(): void; resume?(): void };
interface Callbacks {
  0: () => number;
  1: (page: number) => number;
  2: (used: any, page: number) => PageView;
  3: (page: number) => void;
  4: (page: number) => void;
}

const FILL_AFTER = 100;
/** Pixels a millisecond, from which on a drag turns the page. */
const FLICK = 0.7;
/** A finger that has moved so far doesn't tap what it lies on. */
const DRAG = 10;

/** Pages that the finger turns. Only those around the one in view exist; others are used again by their type. */
export class EmojiPageView extends Group {
  static readonly spScrollToPage = 4;

  scrollType: number = ListDirection.horizontal;
  /** Where it rests, and what was told last. */
  curPage = 0;
  curChangePage = 0;
  /** Where the last step of a drag went: 1 to later pages, -1 to earlier ones. */
  sd = 1;
  /** Its speed, in pixels a millisecond. */
  sp = 0;
  /** Where the finger was last. */
  el: { x: number; y: number } | undefined;
  /** When that was. */
  tl = 0;
  beginTouch = false;
  needRecordPos = false;
  readonly grpContent = this.addChild(new Group());
  readonly curUseViews = new Map<number, { view: PageView; type: number }>();
  readonly reuseViews = new Map<number, PageView[]>();
  /** What the callbacks are called on. */
  #delegate: unknown;
  #callbacks: Partial<Callbacks> = {};
  #dragged = 0;

  get delegate(): unknown {
    return this.#delegate;
  }

  set delegate(delegate: unknown) {
    this.#delegate = delegate;
    for (const [type, handler] of this.#handlers) this.on(type, handler, this);
  }

  /** 0 how many pages there are, 1 a page's type, 2 its view, 3 and 4 hear of the page in view, and where it rests. */
  registerDelegate<Kind extends keyof Callbacks>(kind: Kind, callback: Callbacks[Kind]): void {
    this.#callbacks[kind] = callback;
  }

  /** The pages are others: soon they show. */
  notifyChange(): void {
    App.TimerMgr.doTimer(FILL_AFTER, 1, this.doChange, this);
  }

  doChange(): void {
    App.TimerMgr.remove(this.doChange, this);
    this.mask ??= this.addChild(Object.assign(new Rect(), { width: '100%', height: '100%' }));
    const { width, height } = this;
    const count = this.#count;
    Object.assign(this.grpContent, this.#isAcross ? { width: width * count, height } : { width, height: height * count });
    this.updateViewsByMove(1);
  }

  rollToPage(page: number): void {
    const { grpContent, curPage } = this;
    const target = this.#clamp(page);
    const place = { [this.#axis]: -this.#extent * target };
    const way = Math.abs(-this.#extent * target - grpContent[this.#axis]);
    this.stopScrollToPage();
    this.updatePageIndexDyn();
    tween(grpContent).to(place, way / EmojiPageView.spScrollToPage, ease.quintOut).call(() => {
      Object.assign(grpContent, place);
      this.curPage = target;
      this.updateViewsByMove(this.sd);
      this.updatePageIndexDyn();
      if (target !== curPage || way) this.#callbacks[4]?.call(this.#delegate, target);
    });
  }

  stopScrollToPage(): void {
    stopTweens(this.grpContent);
  }

  /** Puts the pages about the one in view in their places, and those ahead. */
  updateViewsByMove(direction: number): void {
    const centre = this.#centre;
    const wanted = new Set([centre - 1, centre, centre + 1, centre + 2 * direction].map((page) => this.#clamp(page)));
    for (const [page, { view, type }] of this.curUseViews) {
      if (wanted.has(page)) continue;
      view.pause?.();
      view.removeSelf();
      this.curUseViews.delete(page);
      this.reuseViews.set(type, [...(this.reuseViews.get(type) ?? []), view]);
    }
    for (const page of wanted) if (!this.curUseViews.has(page)) this.#put(page);
  }

  updatePageIndexDyn(): void {
    const centre = this.#clamp(this.#centre);
    if (!this.#callbacks[3] || centre === this.curChangePage) return;
    this.curChangePage = centre;
    this.#callbacks[3].call(this.#delegate, centre);
  }

  destroy(): void {
    for (const [type, handler] of this.#handlers) this.remove(type, handler, this);
    App.TimerMgr.remove(this.doChange, this);
    this.stopScrollToPage();
    for (const { view } of this.curUseViews.values()) view.pause?.();
    this.grpContent.removeChildren();
    this.curUseViews.clear();
    this.reuseViews.clear();
    Object.assign(this.grpContent, { x: 0, y: 0, touchChildren: true });
    Object.assign(this, { scrollType: ListDirection.horizontal, curPage: 0, curChangePage: 0, sd: 1, sp: 0, el: undefined, tl: 0 });
    this.beginTouch = this.needRecordPos = false;
    this.#delegate = undefined;
    this.#callbacks = {};
  }

  protected override leftStage(): void {
    super.leftStage();
    this.destroy();
  }

  get #handlers(): [string, (event: FingerEvent) => void][] {
    return [
      [TOUCH_BEGIN, this.#begin], [TOUCH_MOVE, this.#move], [TOUCH_END, this.rolling], [TOUCH_CANCEL, this.rolling],
      [TOUCH_OUT, this.rolling],
    ];
  }

  get #isAcross() {
    return this.scrollType === ListDirection.horizontal;
  }

  get #axis() {
    return this.#isAcross ? 'x' : 'y';
  }

  /** From one page to the next. */
  get #extent() {
    return this.#isAcross ? this.width : this.height;
  }

  get #count() {
    return this.#callbacks[0]?.call(this.#delegate) ?? 0;
  }

  /** The page nearest to the middle. */
  get #centre() {
    return Math.floor((-this.grpContent[this.#axis] + this.#extent / 2) / this.#extent);
  }

  #clamp(page: number) {
    return Math.max(0, Math.min(page, this.#count - 1));
  }

  #put(page: number) {
    const getView = this.#callbacks[2];
    if (!getView) {
      console.log('ERROR: PageView must register PageViewDelegate.GET_VIEW');
      return;
    }
    const type = this.#callbacks[1]?.call(this.#delegate, page) ?? 0;
    const used = this.reuseViews.get(type)?.pop();
    used?.resume?.();
    const view = getView.call(this.#delegate, used, page);
    if (!view.parent) this.grpContent.addChild(view);
    view[this.#axis] = page * this.#extent;
    this.curUseViews.set(page, { view, type });
  }

  #begin() {
    this.stopScrollToPage();
    this.beginTouch = this.needRecordPos = true;
    this.#dragged = 0;
  }

  #move({ stageX: x, stageY: y }: FingerEvent) {
    const { el, tl } = this;
    const time = now();
    this.el = { x, y };
    this.tl = time;
    if (this.needRecordPos || !el) {
      this.needRecordPos = false;
      return;
    }
    const way = this.el[this.#axis] - el[this.#axis];
    this.grpContent[this.#axis] += way;
    this.#dragged += Math.abs(way);
    if (this.#dragged > DRAG) this.grpContent.touchChildren = false;
    if (way !== 0) {
      this.sd = way < 0 ? 1 : -1;
      // two samples may come within one millisecond
      this.sp = Math.abs(way) / Math.max(1, time - tl);
      if (this.beginTouch) this.updateViewsByMove(this.sd);
      this.beginTouch = false;
    }
    this.updatePageIndexDyn();
  }

  /** The finger has gone: a flick turns one page, all else settles on the nearest. */
  rolling(): void {
    this.grpContent.touchChildren = true;
    const target = this.sp > FLICK ? this.curPage + (this.sd === 1 ? 1 : -1) : this.#centre;
    this.sp = 0;
    this.el = undefined;
    this.rollToPage(target);
  }
}
