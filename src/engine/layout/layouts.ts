/*
 * Arranges elements in a single line, down or across, or in a grid of equal cells. The line
 * layouts differ just in their axis and leave the work to their base class. The grid first
 * measures its cells, then derives columns and rows from them, and from these the content size and
 * each element's place. That order matters, because the cell size is kept in fields that the later
 * steps read.
 */
import { BEFORE, Layout, type LayoutOptions, placing } from './Layout.ts';
import { LinearLayout } from './LinearLayout.ts';
import { showRange } from '../display/own.ts';
import { heightOf, scaledHeight, scaledWidth, widthOf, wishedHeight, wishedWidth } from './sizes.ts';

export class VerticalLayout extends LinearLayout {}

export class HorizontalLayout extends LinearLayout {
  protected override get vertical() {
    return false;
  }
}

/**
 * Names what is filled first: with 'rows' element 1 stands to the right of element 0 if there are
 * two columns, with 'columns' below it if there are two rows.
 */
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
    const { gap = 0, ...others } = options;
    // `gap` goes first and is kept out of the rest, so that a single gap wins wherever it is
    // written: { gapH: 4, gap: 10 } gives 4 across and 10 down.
    Object.assign(this, { gap }, others);
  }

  /** Sets `gapH` and `gapV`. */
  override get gap() {
    return super.gap;
  }

  /**
   * Overwrites both gaps; a later change of `gapH` or `gapV` alone is not seen in `gap`.
   */
  override set gap(value: number) {
    super.gap = this.gapH = this.gapV = value;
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
    // Tiles that need more than the room get no negative shift: they begin at the padding and run
    // over the far edge.
    const left = this.paddingLeft + Math.max(0, spareWidth) * BEFORE[this.alignH];
    const top = this.paddingTop + Math.max(0, spareHeight) * BEFORE[this.alignV];
    const [first, last] = this.#range(width, height, columns, rows);
    // Has to come before `elementAt`, since rows of a virtual list exist once they are asked for.
    // An empty range is passed on too.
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
    // n cells have n - 1 gaps, so one more gap is added to the room: (100 + 10) / (40 + 10) gives
    // 2. A room up to 0.01 short still counts, and `|| 1` avoids dividing by zero.
    const fit = (room: number, cell: number, gap: number) => Math.max(1, Math.floor((room + gap + 0.01) / (cell + gap || 1)));
    if (this.order === 'rows') {
      columns ||= rows ? Math.ceil(count / rows)
        : width === undefined ? Math.ceil(Math.sqrt(count)) : fit(this.roomWidth(width), this.#cellWidth, this.gapH);
      // Without elements the count may come out as 0, which the next line would divide by.
      columns = Math.max(1, columns);
      // Worked out anew even if `rows` was set: 10 elements with 2 columns and 3 rows set get 5
      // rows. In the other order `rows` wins in the same way.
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
        // Makes the first row exist for measuring. Its place at 0, 0 is provisional, as
        // `arrangeRows` asks for the real range and places it again.
        this.target?.[showRange](0, 0);
        const element = this.elementAt(0);
        if (element) this.putElement(element, 0, 0);
      }
      this.#cellWidth = this.typicalWidth;
      this.#cellHeight = this.typicalHeight;
      return;
    }
    // Starting from 0 lets cells shrink when the largest element has gone.
    this.#cellWidth = this.#cellHeight = 0;
    for (let i = 0; i < this.count; i++) {
      const element = this.elementAt(i)!;
      // While the group's width is still being worked out, heights are taken at the wished width.
      // Passing undefined instead makes `wishedHeight` ask the parent for the width, which may
      // depend on the group's own.
      const wished = wishedWidth(element);
      const size = this.measured(
        scaledWidth(element, wished),
        scaledHeight(element, wishedHeight(element, width === undefined ? wished : undefined)),
      );
      this.#cellWidth = Math.max(this.#cellWidth, size.width);
      this.#cellHeight = Math.max(this.#cellHeight, size.height);
    }
  }

  /**
   * Two columns of 40 with a gap of 10 take 90; none take no gap, just the paddings.
   */
  #widthOf(columns: number) {
    const cells = columns ? columns * (this.#cellWidth + this.gapH) - this.gapH : 0;
    return cells + this.paddingLeft + this.paddingRight;
  }

  #heightOf(rows: number) {
    const cells = rows ? rows * (this.#cellHeight + this.gapV) - this.gapV : 0;
    return cells + this.paddingTop + this.paddingBottom;
  }
}
