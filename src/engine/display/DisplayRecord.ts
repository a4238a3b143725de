import { Container as PixiContainer, Graphics, type Container as View } from 'pixi.js';
import type { Container } from './Container.ts';
import type { DisplayObject, Length } from './DisplayObject.ts';
import type { Stage } from './Stage.ts';
import { cutBy } from './masks.ts';
import { type Arranger, arranged, type FingerTaker, own, paint, screen, waiting } from './own.ts';
import type { Taps } from './taps.ts';

const NONE: readonly DisplayObject[] = [];

type Placing =
  | 'width' | 'height' | 'left' | 'right' | 'top' | 'bottom' | 'horizontalCenter' | 'verticalCenter' | 'inLayout';

/** What the engine knows of a display object: `object[own]`. */
export class DisplayRecord {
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

  // for touches
  /** When it last came or went, was shown or hidden, or was renewed. */
  since = -Infinity;
  /** When it began to stand for something else, or elsewhere: `renew`. */
  renewed = -Infinity;
  /** When the window last came to the front: `comesOver`. */
  came = -Infinity;
  /** A shade lies below the window, or did before another one came over it. */
  hasShade = false;
  /** The window has come by itself: `comesUnasked`. */
  isUnasked = false;
  /** The shade of a window: in a bright one all stays in sight. */
  shade: 'bright' | 'dark' | undefined = undefined;
  taps: Taps = 'once';
  /** A row of a list takes taps as a button does, though nobody need listen to it. */
  isRow = false;

  /** What a row or a window shows, and its buttons are for: `subjectOf`. */
  subject: unknown;
  /** What players have chosen in it: `showsChosen`. */
  chosen: (() => unknown) | undefined;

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

  /** Grows whenever something about the children changes. */
  changes = 0;

  // measured, until `markSize`
  naturalWidth: number | undefined;
  naturalHeight: number | undefined;
  naturalHeightAt = 0;

  /** For the layout step, and how deep it found the object. */
  isWaiting = false;
  depth = 0;

  // as last painted
  shownWidth = -1;
  shownHeight = -1;
  lookChanged = true;
  childrenChanged = true;

  #clip: Graphics | undefined;
  #undrawnAbove = 0;
  #undrawnBelow = 0;
  #stretchX = 1;
  #stretchY = 1;

  constructor(readonly object: DisplayObject, public view: View) {
    this.content = view;
  }

  /** Whether constraints place it on an axis. */
  get heldAcross() {
    const isSet = this.horizontalCenter !== undefined || this.left !== undefined || this.right !== undefined;
    return isSet && this.#isHeld;
  }

  get heldDown() {
    const isSet = this.verticalCenter !== undefined || this.top !== undefined || this.bottom !== undefined;
    return isSet && this.#isHeld;
  }

  /** A plain container without a place of its own: nobody needs its size. */
  get sizeless() {
    return this.arranger?.free === true && !this.heldAcross && !this.heldDown;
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
    this.changes++;
    // whoever measured this container since the last mark has to hear of it
    const measured = this.naturalWidth !== undefined || this.naturalHeight !== undefined;
    if (this.childrenChanged && !measured && (!this.stage || this.isWaiting)) return;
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
    if (!this.stage || this.isWaiting) return;
    this.isWaiting = true;
    waiting.push(this.object);
  }

  /** Takes the size that was worked out for it, and brings the look and the children up to date. */
  settle(width: number, height: number) {
    const resized = width !== this.shownWidth || height !== this.shownHeight;
    this.shownWidth = width;
    this.shownHeight = height;
    if (resized) this.#sizeClip();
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
    if (value === undefined || value === false) {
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
    // in their order: `removeChildren` answers the last one first
    for (const child of [...this.view.children]) this.content.addChild(child);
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
      this.#sizeClip();
      this.content.mask = this.view.addChild(this.#clip);
    } else {
      this.content.mask = null;
      this.#clip?.destroy();
      this.#clip = undefined;
    }
    screen.changed = true;
  }

  /** So much at the upper and lower edge of a clipped container isn't drawn. */
  leaveUndrawn(above: number, below: number) {
    if (above === this.#undrawnAbove && below === this.#undrawnBelow) return;
    this.#undrawnAbove = above;
    this.#undrawnBelow = below;
    this.#sizeClip();
    screen.changed = true;
  }

  #sizeClip() {
    const height = this.shownHeight - this.#undrawnAbove - this.#undrawnBelow;
    this.#clip?.position.set(0, this.#undrawnAbove);
    this.#clip?.scale.set(Math.max(0, this.shownWidth), Math.max(0, height));
  }

  get #isHeld() {
    return this.inLayout && this.parent?.[own].arranger!.holdsEdges === true;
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
