import { DisplayObject } from './DisplayObject.ts';
import { type Arranger, arranged, naturalHeight, naturalWidth, own, screen, unsorted } from './own.ts';
import { freely } from '../layout/sizes.ts';
import { enterStage, leaveStage } from './stageEntry.ts';
import { beforeLeaving } from './touches.ts';

/** Holds other display objects, the last one on top. */
export class Container extends DisplayObject {
  /** False: the container and all inside it are one target. */
  touchChildren = true;
  /** Empty areas let touches through. */
  hollow = false;
  #autoSort = false;
  readonly #children: DisplayObject[] = [];

  constructor() {
    super();
    this[own].children = this.#children;
    this[own].arranger = freely;
  }

  /** Sorts the children by `zIndex` before each drawing. */
  get autoSort(): boolean {
    return this.#autoSort;
  }

  set autoSort(value: boolean) {
    this.#autoSort = value;
    if (value) unsorted.add(this);
  }

  /** Drawn as one picture until something in it changes: for many things that seldom do. */
  get cached(): boolean {
    return this[own].view.isRenderGroup;
  }

  set cached(value: boolean) {
    this[own].view.isRenderGroup = value;
    screen.changed = true;
  }

  /** Draws what it holds so far beside its own place, which a layout goes on deciding, and where it takes its taps. */
  shift(x: number, y: number): void {
    const record = this[own];
    record.nestContent();
    record.content.position.set(x, y);
    screen.changed = true;
  }

  get numChildren(): number {
    return this.#children.length;
  }

  /** A new list each time, the lowest first: the container may change while one goes through it. */
  get children(): DisplayObject[] {
    return [...this.#children];
  }

  addChild<T extends DisplayObject>(child: T): T {
    return this.addChildAt(child, this.#children.length);
  }

  /** An index past the end means on top. */
  addChildAt<T extends DisplayObject>(child: T, index: number): T {
    if (child.parent === this) {
      this.setChildIndex(child, index);
      return child;
    }
    if (child === (this as DisplayObject) || (child instanceof Container && child.contains(this))) {
      throw new Error('A container cannot hold itself');
    }
    child.removeSelf();
    const at = Math.max(0, Math.min(index, this.#children.length));
    const record = child[own];
    this.#children.splice(at, 0, child);
    record.parent = this;
    this[own].content.addChildAt(record.view, at);
    if (this.#autoSort) unsorted.add(this);
    screen.changed = true;
    this[own].markChildren();
    if (this.stage) enterStage(child, this.stage);
    return child;
  }

  removeChild(child: DisplayObject | undefined): void {
    if (!child || child.parent !== this) return;
    if (child.stage) beforeLeaving(child);
    // a listener of the broken-off touch may have removed it already
    if (child.parent !== this) return;
    const record = child[own];
    this.#children.splice(this.#children.indexOf(child), 1);
    record.parent = undefined;
    record.view.removeFromParent();
    screen.changed = true;
    this[own].markChildren();
    if (record.stage) leaveStage(child);
  }

  removeChildren(): void {
    for (const child of this.#children.toReversed()) this.removeChild(child);
  }

  getChildAt(index: number): DisplayObject | undefined {
    return this.#children[index];
  }

  getChildIndex(child: DisplayObject): number {
    return this.#children.indexOf(child);
  }

  setChildIndex(child: DisplayObject, index: number): void {
    const from = this.#children.indexOf(child);
    const to = Math.max(0, Math.min(index, this.#children.length - 1));
    if (from < 0 || from === to) return;
    this.#children.splice(from, 1);
    this.#children.splice(to, 0, child);
    this[own].content.setChildIndex(child[own].view, to);
    if (this.#autoSort) unsorted.add(this);
    screen.changed = true;
    this[own].markChildren();
  }

  getChildByName(name: string): DisplayObject | undefined {
    return this.#children.find((child) => child.name === name);
  }

  /** Whether the object is in here, at any depth, or this container itself. */
  contains(object: DisplayObject): boolean {
    for (let at: DisplayObject | undefined = object; at; at = at.parent) if (at === this) return true;
    return false;
  }

  /** Reorders the children by `zIndex`; equal ones keep their order. */
  sortChildren(): void {
    const children = this.#children;
    if (children.every((child, i) => i === 0 || children[i - 1].zIndex <= child.zIndex)) return;
    children.sort((a, b) => a.zIndex - b.zIndex);
    const { content } = this[own];
    children.forEach((child, i) => {
      if (content.children[i] !== child[own].view) content.setChildIndex(child[own].view, i);
    });
    screen.changed = true;
    if (!this.#arranger.free) this[own].markChildren();
  }

  override [naturalWidth](): number {
    return this.#arranger.reachWidth(this);
  }

  override [naturalHeight](width: number): number {
    return this.#arranger.reachHeight(this, width);
  }

  [arranged](): void {}

  get #arranger(): Arranger {
    return this[own].arranger!;
  }
}
