import { Container as PixiContainer, Graphics, type Container as View } from 'pixi.js';
import type { Container } from './Container.ts';
import type { DisplayObject, Length } from './DisplayObject.ts';
import type { Stage } from './Stage.ts';
import { cutBy } from './masks.ts';
import { onReset } from './reset.ts';

// How the engine's files work on display objects without a name that a game's class could use too.
// `object[own]` is the record below. A new kind of leaf derives from `DisplayObject` and
//
// - gives its PixiJS object to the constructor: `super(new Graphics())`, and keeps it in a `#` field;
// - overrides `[naturalWidth]()` and `[naturalHeight](width)`: its size while none is set. The
//   height is asked for at the width that the object has, so that text can wrap. Both are kept
//   until `markSize()`;
// - overrides `[paint](width, height)`: brings the PixiJS object up to date, drawn from 0, 0 to that
//   size. It runs in the layout step, on the stage only: after one of the marks below, and when
//   the size has changed. A sprite or text that can only be scaled calls `this[own].stretch(x, y)`;
// - calls `this[own].markSize()` when its natural size may have changed, `markLook()` when only
//   its look has. Both may be called at any time and as often as one likes;
// - overrides `enteredStage()` and `leftStage()`, calling `super` first, to take and give back things.
//
//   class Dot extends DisplayObject {
//     readonly #graphics: Graphics;
//     #colour = 0;
//     constructor() { const graphics = new Graphics(); super(graphics); this.#graphics = graphics; }
//     set colour(value: number) { this.#colour = value; this[own].markLook(); }
//     override [naturalWidth]() { return 10; }
//     override [naturalHeight]() { return 10; }
//     override [paint](width: number, height: number) {
//       this.#graphics.clear().ellipse(width / 2, height / 2, width / 2, height / 2).fill(this.#colour);
//     }
//   }

export const own = Symbol('own');
export const naturalWidth = Symbol('naturalWidth');
export const naturalHeight = Symbol('naturalHeight');
export const paint = Symbol('paint');
/** Whether a point is in the rectangle that touches hit; for objects that draw outside of 0, 0 to their size. */
export const covers = Symbol('covers');
/** Runs once for each object, at its first stage entry, after its children have entered. */
export const firstEntry = Symbol('firstEntry');
/** Containers: the children have just been given their places. */
export const arranged = Symbol('arranged');


// How a layout sees the rows of a group. A list overrides these: its rows are those of its source,
// and with `[virtual]` they exist only from the first to the last that was asked for.
export const virtual = Symbol('virtual');
export const rowCount = Symbol('rowCount');
export const rowAt = Symbol('rowAt');
export const showRange = Symbol('showRange');

/**
 * A scroller, set as `object[own].taker`: it takes a finger over that has moved far enough along a
 * way that it can go. Until then the finger is the pressed object's. All points are the stage's.
 */
export interface FingerTaker {
  /** Asked with the distance moved, 0 on an axis where it is too short to count. */
  wants(across: number, down: number): boolean;
  take(x: number, y: number): void;
  follow(x: number, y: number): void;
  /** Lifted, or broken off by the host. */
  release(): void;
}

/** What a container does with its children: leaves them alone, holds their edges, or a layout. */
export interface Arranger {
  /** The size of the parent that shows all children. */
  reachWidth(parent: Container): number;
  reachHeight(parent: Container, width: number): number;
  /** A child's size where the parent decides it. The parent's own is worked out when not given. */
  givenWidth(child: DisplayObject, parentWidth?: number): number | undefined;
  givenHeight(child: DisplayObject, parentHeight?: number): number | undefined;
  /** Gives all children their size and place. */
  arrange(parent: Container, width: number, height: number): void;
  /** Whether `x` and `y` of the children are theirs. */
  readonly free: boolean;
  /** Whether the places depend on how far the parent is scrolled. */
  followsScroll?(): boolean;
}

const NONE: readonly DisplayObject[] = [];

/** Objects on the stage that wait for the layout step. */
export const waiting = new Set<DisplayObject>();

/** What is drawn on. Without a renderer there is no canvas, and nothing hears of changes. */
export const screen: {
  /** Whether anything looks different since the last drawing. */
  changed: boolean;
  /** Whether something in the last drawing looks different each time. */
  moving: boolean;
  canvas?: HTMLCanvasElement;
} = { changed: true, moving: false };

/** Containers that sort their children before the next drawing. */
export const unsorted = new Set<Container>();

type Placing =
  | 'width' | 'height' | 'left' | 'right' | 'top' | 'bottom' | 'horizontalCenter' | 'verticalCenter' | 'inLayout';

export class Own {
  parent: Container | undefined;
  stage: Stage | undefined;
  /** Whether it was ever on the stage, and how often. */
  entered = false;
  entry = 0;

  x = 0;
  y = 0;
  scaleX = 1;
  scaleY = 1;
  anchorX = 0;
  anchorY = 0;
  inLayout = true;

  // as set: a number, a share of the parent such as "50%", or nothing
  width: Length;
  height: Length;
  left: Length;
  right: Length;
  top: Length;
  bottom: Length;
  horizontalCenter: number | undefined;
  verticalCenter: number | undefined;

  mask: DisplayObject | undefined;
  /** Objects that this one is the mask of. */
  cuts: readonly DisplayObject[] = NONE;

  // containers only
  arranger: Arranger | undefined;
  children: readonly DisplayObject[] = NONE;
  /** The PixiJS object that holds the children's. */
  content: View;
  taker: FingerTaker | undefined;
  scrollH = 0;
  scrollV = 0;
  /** What a layout found out about its rows. */
  contentWidth = 0;
  contentHeight = 0;

  // measured, until `markSize`
  naturalWidth: number | undefined;
  naturalHeight: number | undefined;
  naturalHeightAt = 0;

  // as last painted
  shownWidth = -1;
  shownHeight = -1;
  lookChanged = true;
  childrenChanged = true;

  #clip: Graphics | undefined;
  #stretchX = 1;
  #stretchY = 1;

  constructor(readonly object: DisplayObject, public view: View) {
    this.content = view;
  }

  /** Whether constraints place it on an axis, where the parent minds them. */
  get heldAcross() {
    return this.horizontalCenter !== undefined || this.left !== undefined || this.right !== undefined;
  }

  get heldDown() {
    return this.verticalCenter !== undefined || this.top !== undefined || this.bottom !== undefined;
  }

  get held() {
    return this.heldAcross || this.heldDown;
  }

  /** A plain container without a place of its own: nobody needs its size. */
  get sizeless() {
    return this.arranger?.free === true && !this.held;
  }

  /** The natural size may have changed, and the look with it. */
  markSize() {
    this.naturalWidth = this.naturalHeight = undefined;
    this.markLook();
    if (typeof this.width !== 'number' || typeof this.height !== 'number') this.parent?.[own].markChildren();
  }

  /** The look has changed, the natural size has not. */
  markLook() {
    this.lookChanged = true;
    this.wait();
  }

  /** Containers: a child came, went, moved or changed its size. */
  markChildren() {
    // whoever measured this container since the last mark has to hear of it
    const measured = this.naturalWidth !== undefined || this.naturalHeight !== undefined;
    if (this.childrenChanged && !measured && (!this.stage || waiting.has(this.object))) return;
    this.naturalWidth = this.naturalHeight = undefined;
    this.childrenChanged = true;
    this.wait();
    if (typeof this.width !== 'number' || typeof this.height !== 'number') this.parent?.[own].markChildren();
  }

  /** Layouts: how far the rows reach. An automatic size follows. */
  setContentSize(width: number, height: number) {
    if (width === this.contentWidth && height === this.contentHeight) return;
    this.contentWidth = width;
    this.contentHeight = height;
    this.naturalWidth = this.naturalHeight = undefined;
    if (typeof this.width !== 'number' || typeof this.height !== 'number') this.parent?.[own].markChildren();
  }

  /** Lines the object up for the layout step, if it is on the stage. */
  wait() {
    if (this.stage) waiting.add(this.object);
  }

  /** Takes the size that was worked out for it, and brings the look and the children up to date. */
  settle(width: number, height: number) {
    const resized = width !== this.shownWidth || height !== this.shownHeight;
    this.shownWidth = width;
    this.shownHeight = height;
    if (resized) this.#clip?.scale.set(width, height);
    if (resized || this.lookChanged) {
      this.lookChanged = false;
      screen.changed = true;
      this.object[paint](width, height);
    }
    if (this.arranger && (resized || this.childrenChanged)) {
      this.childrenChanged = false;
      this.arranger.arrange(this.object as Container, width, height);
      (this.object as Container)[arranged]();
    }
  }

  /** Sets one of the values that place it or give it its size. */
  place<K extends Placing>(key: K, value: this[K]) {
    if (this[key] === value) return;
    if (value === undefined) {
      // an axis that is let go keeps its last place
      const { x, y } = this.object;
      this.moveTo(x, y);
    }
    this[key] = value;
    this.markLook();
    this.parent?.[own].markChildren();
  }

  scaleTo(key: 'scaleX' | 'scaleY' | 'anchorX' | 'anchorY', value: number) {
    if (this[key] === value) return;
    this[key] = value;
    this.scaleView();
    this.parent?.[own].markChildren();
  }

  /** `x` or `y` was set. */
  moved() {
    this.moveView();
    this.parent?.[own].markChildren();
  }

  moveTo(x: number, y: number) {
    if (x === this.x && y === this.y) return;
    this.x = x;
    this.y = y;
    this.moveView();
  }

  /** Moves the PixiJS object to where the object stands. */
  moveView() {
    this.view.position.set(this.x, this.y);
    screen.changed = true;
  }

  /** For PixiJS objects that know no size: scales them, apart from the object's own scale. */
  stretch(x: number, y: number) {
    this.#stretchX = x;
    this.#stretchY = y;
    this.scaleView();
  }

  /** Containers: moves the children, not the container. */
  scrollTo(scrollH: number, scrollV: number) {
    this.scrollH = scrollH;
    this.scrollV = scrollV;
    this.nestContent();
    this.content.position.set(-scrollH, -scrollV);
    screen.changed = true;
    if (this.arranger?.followsScroll?.()) this.markChildren();
  }

  /** Gives the children a PixiJS container of their own within this object's. */
  nestContent() {
    if (this.content !== this.view) return;
    this.content = new PixiContainer();
    for (const child of this.view.removeChildren()) this.content.addChild(child);
    this.view.addChild(this.content);
  }

  /** Containers: cuts the children at the container's box, for drawing and touches. */
  get clipped() {
    return this.#clip !== undefined;
  }

  set clipped(value: boolean) {
    if (value === this.clipped) return;
    this.nestContent();
    if (value) {
      this.#clip = new Graphics().rect(0, 0, 1, 1).fill(0);
      this.#clip.scale.set(Math.max(0, this.shownWidth), Math.max(0, this.shownHeight));
      this.content.mask = this.view.addChild(this.#clip);
    } else {
      this.content.mask = null;
      this.#clip?.destroy();
      this.#clip = undefined;
    }
    screen.changed = true;
  }

  scaleView() {
    this.view.scale.set(this.scaleX * this.#stretchX, this.scaleY * this.#stretchY);
    this.view.pivot.set(this.anchorX / (this.#stretchX || 1), this.anchorY / (this.#stretchY || 1));
    screen.changed = true;
  }

  /** Puts another PixiJS object in the place of the present one, which is not destroyed. */
  replaceView(view: View) {
    const old = this.view;
    if (old === view) return;
    const { alpha, visible, rotation, blendMode, filters } = old;
    Object.assign(view, { alpha, visible, rotation, blendMode });
    if (filters) view.filters = [filters].flat();
    this.view = view;
    this.moveView();
    this.scaleView();
    if (old.parent) old.parent.addChildAt(view, old.parent.getChildIndex(old));
    old.removeFromParent();
    cutBy(old, undefined);
    cutBy(view, this.mask?.[own].view);
    for (const cut of this.cuts) cutBy(cut[own].view, view);
  }
}

onReset(() => {
  waiting.clear();
  unsorted.clear();
  screen.changed = true;
});
