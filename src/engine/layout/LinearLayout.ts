import type { DisplayObject } from '../display/DisplayObject.ts';
import { BEFORE, Layout, type LayoutOptions } from './Layout.ts';
import { showRange } from '../display/own.ts';
import { heightOf, scaledHeight, scaledWidth, widthOf, wishedHeight, wishedWidth } from './sizes.ts';

/**
 * One line of elements, downwards unless a subclass says otherwise. Of a virtual list only the rows
 * in view exist: their sizes are kept, all others count as typical.
 */
export abstract class LinearLayout extends Layout {
  #sizes: (number | undefined)[] = [];
  /** Start positions, worked out as far as this list goes. */
  #starts: number[] = [];
  #startsGap = 0;
  /** All sizes together, as long as none changes. */
  #sum: { count: number; typical: number; length: number } | undefined;
  /** The largest row seen, across the line. */
  #breadth = 0;
  protected first = -1;
  protected last = -1;

  constructor(options: LayoutOptions = {}) {
    super();
    Object.assign(this, options);
  }

  protected get vertical() {
    return true;
  }

  /** Places the rows in view, after it has made them exist. */
  protected updateDisplayListVirtual(width: number, height: number): void {
    this.learnTypicalSize();
    for (let grown = true; grown; ) {
      this.getIndexInView();
      this.showRange(this.first, this.last);
      grown = false;
      const shift = this.#shift(width, height);
      for (let i = this.first; i >= 0 && i <= this.last; i++) {
        const element = this.elementAt(i);
        if (!element) continue;
        const size = this.#put(element, this.getStartPosition(i) + shift, width, height);
        if (size !== this.elementSize(i)) {
          this.setElementSize(i, size);
          grown = true;
        }
      }
    }
    this.#tellContentSize();
  }

  /** Places the elements, which all exist. */
  protected updateDisplayListReal(width: number, height: number): void {
    this.#forget();
    const { count } = this;
    const sizes = Array.from({ length: count }, (_, i) => this.#lengthOf(this.elementAt(i)!, width, height));
    sizes.forEach((size, i) => this.setElementSize(i, size));
    const shift = this.#shift(width, height);
    for (let i = 0; i < count; i++) this.#put(this.elementAt(i)!, this.getStartPosition(i) + shift, width, height);
    this.#tellContentSize();
  }

  /** Learns the sizes of the elements, which all exist, at the width that the group has, if it is known. */
  protected measureReal(width?: number): void {
    this.#forget();
    for (let i = 0; i < this.count; i++) {
      const element = this.elementAt(i)!;
      const wide = scaledWidth(element, wishedWidth(element));
      const high = width === undefined ? 0 : scaledHeight(element, wishedHeight(element, widthOf(element, width)));
      this.setElementSize(i, this.vertical ? high : wide);
      this.#breadth = Math.max(this.#breadth, this.vertical ? wide : high);
    }
  }

  /** Where an element begins, along the line. */
  protected getStartPosition(index: number): number {
    const starts = this.#starts;
    const { gap } = this;
    const origin = this.vertical ? this.paddingTop : this.paddingLeft;
    if (starts[0] !== origin || this.#startsGap !== gap) {
      starts.splice(0, Infinity, origin);
      this.#startsGap = gap;
    }
    for (let i = starts.length; i <= index; i++) starts.push(starts[i - 1] + this.elementSize(i - 1) + gap);
    return starts[index];
  }

  /** Finds the elements in view, `first` to `last`, -1 when there are none. Answers whether they have changed. */
  protected getIndexInView(): boolean {
    const { first, last, count, target } = this;
    const scroll = this.vertical ? target!.scrollV : target!.scrollH;
    const size = this.vertical ? target!.height : target!.width;
    const end = count ? this.getStartPosition(count - 1) + this.elementSize(count - 1) : 0;
    if (!count || !size || scroll > end || scroll + size < this.getStartPosition(0)) {
      this.first = this.last = -1;
    } else {
      this.first = Math.max(0, this.indexAt(scroll));
      const lowest = this.indexAt(scroll + size);
      this.last = lowest < 0 ? count - 1 : lowest;
    }
    return first !== this.first || last !== this.last;
  }

  /** An element's length along the line: as last seen, or the typical one. */
  protected elementSize(index: number): number {
    return this.#sizes[index] ?? this.#typicalSize;
  }

  protected setElementSize(index: number, size: number) {
    this.#sizes[index] = size;
    this.#starts.length = Math.min(this.#starts.length, index + 1);
    this.#sum = undefined;
  }

  /** All elements with the gaps and paddings. */
  protected totalSize(): number {
    const { count } = this;
    if (!count) return this.#paddings;
    const typical = this.#typicalSize;
    if (this.#sum?.count !== count || this.#sum.typical !== typical) {
      let length = 0;
      for (let i = 0; i < count; i++) length += this.elementSize(i);
      this.#sum = { count, typical, length };
    }
    return this.#paddings + this.gap * (count - 1) + this.#sum.length;
  }

  /** The element that covers a position, or the gap after it; -1 beyond the ends. Lines may run either way. */
  protected indexAt(position: number): number {
    let low = 0;
    let high = this.count - 1;
    if (high < 0) return -1;
    const rising = high === 0 || this.getStartPosition(high) >= this.getStartPosition(0);
    while (low <= high) {
      const middle = (low + high) >> 1;
      const start = this.getStartPosition(middle);
      if (position < start) {
        if (rising) high = middle - 1;
        else low = middle + 1;
      } else if (position >= start + this.elementSize(middle) + this.gap) {
        if (rising) low = middle + 1;
        else high = middle - 1;
      } else return middle;
    }
    return -1;
  }

  protected showRange(first: number, last: number) {
    this.target?.[showRange](first, last);
  }

  /** Of a virtual list nothing is known until its first row has been made. */
  protected learnTypicalSize() {
    if (this.typicalWidth || !this.count) return;
    this.showRange(0, 0);
    const element = this.elementAt(0);
    if (element) this.putElement(element, 0, 0);
  }

  override elementAdded(index: number): void {
    if (index < this.#sizes.length) this.#sizes.splice(index, 0, undefined);
    this.#starts.length = 0;
    this.#sum = undefined;
  }

  override elementRemoved(index: number): void {
    this.#sizes.splice(index, 1);
    this.#starts.length = 0;
    this.#sum = undefined;
  }

  override clearSizes() {
    super.clearSizes();
    this.#forget();
    this.first = this.last = -1;
  }

  protected override contentWidth() {
    if (!this.isVirtual) this.measureReal();
    return this.vertical ? this.#breadthWithPaddings : this.totalSize();
  }

  protected override contentHeight(width: number) {
    if (!this.isVirtual) this.measureReal(width);
    return this.vertical ? this.totalSize() : this.#breadthWithPaddings;
  }

  protected override arrangeRows(width: number, height: number) {
    if (this.isVirtual) this.updateDisplayListVirtual(width, height);
    else this.updateDisplayListReal(width, height);
  }

  /** How far a line that does not fill its room lies from the room's beginning. */
  #shift(width: number, height: number) {
    const room = this.vertical ? height : width;
    return Math.max(0, room - this.totalSize()) * BEFORE[this.vertical ? this.alignV : this.alignH];
  }

  get #typicalSize() {
    return this.vertical ? this.typicalHeight : this.typicalWidth;
  }

  get #paddings() {
    return this.vertical ? this.paddingTop + this.paddingBottom : this.paddingLeft + this.paddingRight;
  }

  get #breadthWithPaddings() {
    const breadth = this.#breadth || (this.vertical ? this.typicalWidth : this.typicalHeight);
    return breadth + (this.vertical ? this.paddingLeft + this.paddingRight : this.paddingTop + this.paddingBottom);
  }

  #forget() {
    this.#sizes = [];
    this.#starts = [];
    this.#sum = undefined;
    this.#breadth = 0;
  }

  #lengthOf(element: DisplayObject, width: number, height: number) {
    return this.vertical
      ? scaledHeight(element, heightOf(element, height))
      : scaledWidth(element, widthOf(element, width));
  }

  /** Puts an element on the line at `start`, aligned across it. Answers its length. */
  #put(element: DisplayObject, start: number, width: number, height: number) {
    const { paddingLeft, paddingTop } = this;
    let x = start;
    let y = start;
    if (this.vertical) {
      const spare = this.roomWidth(width) - scaledWidth(element, widthOf(element, width));
      x = paddingLeft + spare * BEFORE[this.alignH];
    } else {
      const spare = this.roomHeight(height) - scaledHeight(element, heightOf(element, height));
      y = paddingTop + spare * BEFORE[this.alignV];
    }
    const size = this.putElement(element, x, y);
    this.#breadth = Math.max(this.#breadth, this.vertical ? size.width : size.height);
    return this.vertical ? size.height : size.width;
  }

  #tellContentSize() {
    const total = this.totalSize();
    if (this.vertical) this.setContentSize(this.#breadthWithPaddings, total);
    else this.setContentSize(total, this.#breadthWithPaddings);
  }
}
