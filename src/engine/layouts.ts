import type { DisplayObject } from './DisplayObject.ts';
import type { Group } from './Group.ts';
import { EngineObject } from './Dispatcher.ts';
import { type Arranger, own, rowAt, rowCount, showRange, virtual } from './own.ts';
import {
  anchorLeft, anchorTop, heightOf, lengthOf, scaledHeight, scaledWidth, widthOf, wishedHeight, wishedWidth,
} from './sizes.ts';

type AlignH = 'left' | 'center' | 'right' | 'justify';
type AlignV = 'top' | 'middle' | 'bottom' | 'justify';

/** How much of the room that is left over lies before the things placed. */
const BEFORE = { left: 0, center: 0.5, right: 1, top: 0, middle: 0.5, bottom: 1, justify: 0 };

/** A value of a layout: the children are placed again when it changes. */
function placing<T extends Layout, V>(
  { get, set }: ClassAccessorDecoratorTarget<T, V>,
  _context: ClassAccessorDecoratorContext<T, V>,
): ClassAccessorDecoratorResult<T, V> {
  return {
    set(value) {
      if (get.call(this) === value) return;
      set.call(this, value);
      this.target?.[own].markChildren();
    },
  };
}

/** How a layout is seen by the group that has it. */
interface LayoutRecord extends Arranger {
  join(group: Group): void;
  leave(group: Group): void;
}

/** Places the children of a group, or the rows of a list, one after the other. */
export abstract class Layout extends EngineObject {
  @placing accessor gap = 0;
  @placing accessor paddingLeft = 0;
  @placing accessor paddingRight = 0;
  @placing accessor paddingTop = 0;
  @placing accessor paddingBottom = 0;
  @placing accessor alignH: AlignH = 'left';
  @placing accessor alignV: AlignV = 'top';
  #target: Group | undefined;
  #typicalWidth = 0;
  #typicalHeight = 0;

  readonly [own]: LayoutRecord = {
    free: false,
    followsScroll: () => this.isVirtual,
    join: (group) => {
      this.#target = group;
      this.clearSizes();
    },
    leave: (group) => {
      if (this.#target === group) this.#target = undefined;
    },
    reachWidth: () => this.contentWidth(),
    reachHeight: (_group, width) => this.contentHeight(width),
    givenWidth: (child, parentWidth) => {
      const { width, scaleX } = child[own];
      const justified = this.alignH === 'justify';
      if (!justified && typeof width !== 'string') return undefined;
      const room = this.roomWidth(parentWidth ?? widthOf(child.parent!));
      return typeof width === 'string' ? lengthOf(width, room) : room / Math.abs(scaleX || 1);
    },
    givenHeight: (child, parentHeight) => {
      const { height, scaleY } = child[own];
      const justified = this.alignV === 'justify';
      if (!justified && typeof height !== 'string') return undefined;
      const room = this.roomHeight(parentHeight ?? heightOf(child.parent!));
      return typeof height === 'string' ? lengthOf(height, room) : room / Math.abs(scaleY || 1);
    },
    arrange: (group, width, height) => {
      this.arrangeRows(width, height);
      for (const child of group[own].children) {
        if (!child[own].inLayout) child[own].settle(widthOf(child, width), heightOf(child, height));
      }
    },
  };

  get target(): Group | undefined {
    return this.#target;
  }

  /** Size of the first row measured, 0 until then. */
  get typicalWidth(): number {
    return this.#typicalWidth;
  }

  get typicalHeight(): number {
    return this.#typicalHeight;
  }

  /** The size that shows everything. */
  protected abstract contentWidth(): number;
  protected abstract contentHeight(width: number): number;
  protected abstract arrangeRows(width: number, height: number): void;

  protected get count(): number {
    return this.#target?.[rowCount]() ?? 0;
  }

  protected get isVirtual(): boolean {
    return this.#target?.[virtual] ?? false;
  }

  /** The object that shows an element; rows out of view have none. */
  protected elementAt(index: number): DisplayObject | undefined {
    return this.#target?.[rowAt](index);
  }

  protected roomWidth(width: number) {
    return Math.max(0, width - this.paddingLeft - this.paddingRight);
  }

  protected roomHeight(height: number) {
    return Math.max(0, height - this.paddingTop - this.paddingBottom);
  }

  /** Tells the group how large its content is. */
  protected setContentSize(width: number, height: number) {
    this.#target?.[own].setContentSize(width, height);
  }

  /** Puts the upper left corner of an element there, and answers the room that it takes. */
  protected putElement(element: DisplayObject, x: number, y: number) {
    const record = element[own];
    const width = widthOf(element);
    const height = heightOf(element);
    record.moveTo(x + anchorLeft(record, width), y + anchorTop(record, height));
    record.settle(width, height);
    return this.measured(scaledWidth(element, width), scaledHeight(element, height));
  }

  /** The first real size stands for all rows that were never seen. */
  protected measured(width: number, height: number) {
    if (!this.#typicalWidth) this.#typicalWidth = width;
    if (!this.#typicalHeight) this.#typicalHeight = height;
    return { width, height };
  }

  /** Forgets what is known of the elements: they are all new. */
  clearSizes() {
    this.#typicalWidth = this.#typicalHeight = 0;
  }

  elementAdded(_index: number): void {}

  elementRemoved(_index: number): void {}
}
export type LayoutOptions = Partial<
  Pick<Layout, 'gap' | 'paddingLeft' | 'paddingRight' | 'paddingTop' | 'paddingBottom' | 'alignH' | 'alignV'>
>;

/**
 * One line of elements, downwards unless a subclass says otherwise. Of a virtual list only the rows
 * in view exist: their sizes are kept, all others count as typical.
 */
export abstract class LinearLayout extends Layout {
  #sizes: (number | undefined)[] = [];
  /** Start positions, worked out as far as this list goes. */
  #starts: number[] = [];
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
    if (!this.typicalWidth && this.count) this.#learnTypicalSize();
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
    if (!starts.length) starts.push(this.vertical ? this.paddingTop : this.paddingLeft);
    for (let i = starts.length; i <= index; i++) starts.push(starts[i - 1]! + this.elementSize(i - 1) + this.gap);
    return starts[index]!;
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
    return this.#sizes[index] ?? (this.vertical ? this.typicalHeight : this.typicalWidth);
  }

  protected setElementSize(index: number, size: number) {
    this.#sizes[index] = size;
    this.#starts.length = Math.min(this.#starts.length, index + 1);
  }

  /** All elements with the gaps and paddings. */
  protected totalSize(): number {
    const { count } = this;
    if (!count) return this.#paddings;
    let total = this.#paddings + this.gap * (count - 1);
    for (let i = 0; i < count; i++) total += this.elementSize(i);
    return total;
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

  override elementAdded(index: number): void {
    if (index < this.#sizes.length) this.#sizes.splice(index, 0, undefined);
    this.#starts.length = 0;
  }

  override elementRemoved(index: number): void {
    this.#sizes.splice(index, 1);
    this.#starts.length = 0;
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
    this.#breadth = 0;
  }

  #learnTypicalSize() {
    this.showRange(0, 0);
    const element = this.elementAt(0);
    if (element) this.putElement(element, 0, 0);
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

export class VerticalLayout extends LinearLayout {}

export class HorizontalLayout extends LinearLayout {
  protected override get vertical() {
    return false;
  }
}

type Order = 'rows' | 'columns';

/** Cells of equal size, filled row by row or column by column. */
export class TileLayout extends Layout {
  @placing accessor gapH = 0;
  @placing accessor gapV = 0;
  /** 0: as many as fit. */
  @placing accessor columns = 0;
  @placing accessor rows = 0;
  @placing accessor order: Order = 'rows';
  #cellWidth = 0;
  #cellHeight = 0;

  constructor(
    options: LayoutOptions & { gapH?: number; gapV?: number; columns?: number; rows?: number; order?: Order } = {},
  ) {
    super();
    const { gap = 0 } = options;
    Object.assign(this, { gapH: gap, gapV: gap }, options);
  }

  override clearSizes() {
    super.clearSizes();
    this.#cellWidth = this.#cellHeight = 0;
  }

  protected override contentWidth() {
    this.#measureCells();
    return this.#widthOf(this.#grid(undefined, undefined).columns);
  }

  protected override contentHeight(width: number) {
    this.#measureCells(width);
    return this.#heightOf(this.#grid(width, undefined).rows);
  }

  protected override arrangeRows(width: number, height: number) {
    this.#measureCells(width);
    const { columns, rows } = this.#grid(width, height);
    const across = this.#cellWidth + this.gapH;
    const down = this.#cellHeight + this.gapV;
    const byRows = this.order === 'rows';
    // a line that is not full counts as wide as it is
    const spareWidth = width - this.#widthOf(Math.min(columns, this.count));
    const spareHeight = height - this.#heightOf(Math.min(rows, this.count));
    const left = this.paddingLeft + Math.max(0, spareWidth) * BEFORE[this.alignH];
    const top = this.paddingTop + Math.max(0, spareHeight) * BEFORE[this.alignV];
    const [first, last] = this.#range(width, height, columns, rows);
    if (this.isVirtual) this.target?.[showRange](first, last);
    for (let i = Math.max(0, first); i <= last; i++) {
      const element = this.elementAt(i);
      if (!element) continue;
      const column = byRows ? i % columns : Math.floor(i / rows);
      const row = byRows ? Math.floor(i / columns) : i % rows;
      const spareX = this.#cellWidth - scaledWidth(element, widthOf(element, width));
      const spareY = this.#cellHeight - scaledHeight(element, heightOf(element, height));
      this.putElement(
        element,
        left + column * across + spareX * BEFORE[this.alignH],
        top + row * down + spareY * BEFORE[this.alignV],
      );
    }
    this.setContentSize(this.#widthOf(columns), this.#heightOf(rows));
  }

  /** The elements to place: of a virtual list those in view. */
  #range(width: number, height: number, columns: number, rows: number): [number, number] {
    const { count, target } = this;
    if (!count) return [-1, -1];
    if (!this.isVirtual) return [0, count - 1];
    const byRows = this.order === 'rows';
    const step = byRows ? this.#cellHeight + this.gapV : this.#cellWidth + this.gapH;
    const scroll = byRows ? target!.scrollV - this.paddingTop : target!.scrollH - this.paddingLeft;
    const size = byRows ? height : width;
    const line = byRows ? columns : rows;
    const first = Math.max(0, Math.floor(scroll / step)) * line;
    const last = Math.min(count, (Math.floor((scroll + size) / step) + 1) * line) - 1;
    return first > last ? [-1, -1] : [first, last];
  }

  #grid(width: number | undefined, height: number | undefined) {
    const { count } = this;
    let { columns, rows } = this;
    const fit = (room: number, cell: number, gap: number) => Math.max(1, Math.floor((room + gap + 0.01) / (cell + gap || 1)));
    if (this.order === 'rows') {
      columns ||= rows ? Math.ceil(count / rows)
        : width === undefined ? Math.ceil(Math.sqrt(count)) : fit(this.roomWidth(width), this.#cellWidth, this.gapH);
      columns = Math.max(1, columns);
      rows = Math.ceil(count / columns);
    } else {
      rows ||= columns ? Math.ceil(count / columns)
        : height === undefined ? Math.ceil(Math.sqrt(count)) : fit(this.roomHeight(height), this.#cellHeight, this.gapV);
      rows = Math.max(1, rows);
      columns = Math.ceil(count / rows);
    }
    return { columns, rows };
  }

  /** Cells are as large as the largest element; those of a virtual list as its first row. */
  #measureCells(width?: number) {
    if (this.isVirtual) {
      if (!this.typicalWidth && this.count) {
        this.target?.[showRange](0, 0);
        const element = this.elementAt(0);
        if (element) this.putElement(element, 0, 0);
      }
      this.#cellWidth = this.typicalWidth;
      this.#cellHeight = this.typicalHeight;
      return;
    }
    this.#cellWidth = this.#cellHeight = 0;
    for (let i = 0; i < this.count; i++) {
      const element = this.elementAt(i)!;
      const wished = wishedWidth(element);
      const size = this.measured(
        scaledWidth(element, wished),
        scaledHeight(element, wishedHeight(element, width === undefined ? wished : undefined)),
      );
      this.#cellWidth = Math.max(this.#cellWidth, size.width);
      this.#cellHeight = Math.max(this.#cellHeight, size.height);
    }
  }

  #widthOf(columns: number) {
    const cells = columns ? columns * (this.#cellWidth + this.gapH) - this.gapH : 0;
    return cells + this.paddingLeft + this.paddingRight;
  }

  #heightOf(rows: number) {
    const cells = rows ? rows * (this.#cellHeight + this.gapV) - this.gapV : 0;
    return cells + this.paddingTop + this.paddingBottom;
  }
}
export type RowElement = DisplayObject;
