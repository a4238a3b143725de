import type { DisplayObject } from '../display/DisplayObject.ts';
import type { Layout } from '../layout/Layout.ts';
import { Container } from '../display/Container.ts';
import { PROPERTY, RESIZED } from '../events.ts';
import { arranged, firstEntry, own, paint, rowAt, rowCount, showRange, virtual } from '../display/own.ts';
import { byEdges, bottomEnd, heightOf, reach, rightEnd, widthOf } from '../layout/sizes.ts';

/** Holds its children by constraints, or lays them out; its content can be scrolled. */
export class Group extends Container {
  #layout: Layout | undefined;
  #resizedFrom = '';
  /** The children that take part in the layout, as of that change. */
  #laidOut: { changes: number; rows: DisplayObject[] } = { changes: -1, rows: [] };
  /** The content's size when it was last compared with the scroll offsets. */
  #extent = { width: 0, height: 0 };

  constructor() {
    super();
    this[own].arranger = byEdges;
    this.touchEnabled = true;
  }

  /** Offset of the content, taken as set: also negative, or past the end. */
  get scrollH(): number {
    return this[own].scrollH;
  }

  set scrollH(value: number) {
    this.#scroll('scrollH', value);
  }

  get scrollV(): number {
    return this[own].scrollV;
  }

  set scrollV(value: number) {
    this.#scroll('scrollV', value);
  }

  /** How far the children reach, or all rows of a list. */
  get contentWidth(): number {
    if (this.#layout) return this[own].contentWidth;
    return reach(this, (child) => rightEnd(child, widthOf(child)));
  }

  get contentHeight(): number {
    if (this.#layout) return this[own].contentHeight;
    return reach(this, (child) => bottomEnd(child, heightOf(child)));
  }

  get layout(): Layout | undefined {
    return this.#layout;
  }

  set layout(value: Layout | undefined) {
    if (this.#layout === value) return;
    this.#layout?.[own].leave(this);
    this.#layout = value;
    this[own].arranger = value?.[own] ?? byEdges;
    value?.[own].join(this);
    this[own].markChildren();
  }

  /** Overridable: once, at the first stage entry, when the inner ones are ready. */
  protected childrenCreated(): void {}

  override [firstEntry]() {
    this.childrenCreated();
  }

  override [paint](width: number, height: number) {
    const size = `${width} ${height}`;
    if (size === this.#resizedFrom) return;
    this.#resizedFrom = size;
    this.dispatchEventWith(RESIZED);
  }

  /** Content that has shrunk takes an offset past its end along. */
  override [arranged]() {
    const { scrollH, scrollV } = this;
    if (!scrollH && !scrollV) return;
    const { contentWidth: width, contentHeight: height } = this;
    const before = this.#extent;
    this.#extent = { width, height };
    if (width < before.width) this.scrollH = Math.min(scrollH, Math.max(0, width - this.width));
    if (height < before.height) this.scrollV = Math.min(scrollV, Math.max(0, height - this.height));
  }

  get [virtual]() {
    return false;
  }

  [rowCount](): number {
    return this.#rows.length;
  }

  [rowAt](index: number): DisplayObject | undefined {
    return this.#rows[index];
  }

  [showRange](_first: number, _last: number) {}

  get #rows() {
    const { children, changes } = this[own];
    if (this.#laidOut.changes !== changes) {
      this.#laidOut = { changes, rows: children.filter((child) => child[own].inLayout) };
    }
    return this.#laidOut.rows;
  }

  #scroll(axis: 'scrollH' | 'scrollV', value: number) {
    const record = this[own];
    if (record[axis] === value) return;
    if (!record.scrollH && !record.scrollV) this.#extent = { width: this.contentWidth, height: this.contentHeight };
    if (axis === 'scrollH') record.scrollTo(value, record.scrollV);
    else record.scrollTo(record.scrollH, value);
    this.dispatchEventWith(PROPERTY, false, axis);
  }
}
