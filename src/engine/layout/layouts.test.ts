/*
 * Checks lines and tiles of rows against a list that makes its rows on request. Each test puts
 * such a list, 100 by 100, on the shared stage and waits for a tick before it reads positions.
 * Most then scroll and wait again, as places are compared after layout has run: index, x and y of
 * the rows that exist.
 */
import { expect, test } from 'vitest';
import type { DisplayObject } from '../display/DisplayObject.ts';
import { Group } from '../components/Group.ts';
import { HorizontalLayout, TileLayout, VerticalLayout } from './layouts.ts';
import { LinearLayout } from './LinearLayout.ts';
import { own, rowAt, rowCount, showRange, virtual } from '../display/own.ts';
import { stage } from '../display/Stage.ts';
import { tick } from '../testing.ts';

/** Ten thousand rows, of which only those in view exist. */
class Rows extends Group {
  readonly shown = new Map<number, Group>();
  made = 0;
  count = 10_000;
  sizeOf = (_index: number) => 50;

  override get [virtual]() {
    return true;
  }
  override [rowCount]() {
    return this.count;
  }
  override [rowAt](index: number): DisplayObject | undefined {
    return this.shown.get(index);
  }
  override [showRange](first: number, last: number) {
    for (const [index, row] of this.shown) {
      if (index >= first && index <= last) continue;
      this.shown.delete(index);
      this.removeChild(row);
    }
    // For an empty view, -1 to -1, the loop above drops every row and this one makes none.
    for (let i = Math.max(0, first); i <= last; i++) {
      if (this.shown.has(i)) continue;
      this.made++;
      this.shown.set(i, this.addChild(Object.assign(new Group(), { width: 40, height: this.sizeOf(i) })));
    }
  }
  get places() {
    // The map keeps the order in which rows were made, which depends on the scrolling, so they are
    // sorted by index.
    return [...this.shown].map(([index, { x, y }]) => [index, x, y]).sort(([a], [b]) => a - b);
  }
}

async function show(layout: VerticalLayout | TileLayout, rows = new Rows()) {
  Object.assign(rows, { width: 100, height: 100, layout });
  stage.addChild(rows);
  await tick();
  return rows;
}

test('only rows in view exist, and the content is as long as all of them', async () => {
  const rows = await show(new VerticalLayout({ gap: 10, paddingTop: 5 }));
  expect(rows.places).toEqual([[0, 0, 5], [1, 0, 65]]);
  expect(rows.contentHeight).toBe(10_000 * 60 - 10 + 5);
  expect(rows.layout).toMatchObject({ typicalWidth: 40, typicalHeight: 50 });
  rows.scrollV = 60 * 5000;
  await tick();
  // Row i begins at 5 + 60 * i: the top edge, 300000, falls in the gap after row 4999, the bottom
  // edge, 300100, in row 5001.
  expect(rows.places).toEqual([[4999, 0, 299_945], [5000, 0, 300_005], [5001, 0, 300_065]]);
  expect(rows.made).toBeLessThan(10);
  rows.count = 2;
  // `count` is a plain field that announces no change, so the children are marked by hand. Two
  // rows need 5 + 50 + 10 + 50 = 115, which leaves 15 to scroll.
  rows[own].markChildren();
  await tick();
  expect(rows.contentHeight).toBe(115);
  expect(rows.scrollV).toBe(15);
});

test('rows of other sizes push the next ones on, and are remembered', async () => {
  const rows = new Rows();
  rows.sizeOf = (index) => (index === 1 ? 20 : 50);
  await show(new VerticalLayout(), rows);
  expect(rows.places).toEqual([[0, 0, 0], [1, 0, 50], [2, 0, 70]]);
  rows.scrollV = 1000;
  await tick();
  // Row 1 is out of view by now, yet its 20 instead of 50 still counts.
  expect(rows.contentHeight).toBe(10_000 * 50 - 30);
});

test('few rows stand where they are aligned', async () => {
  const rows = new Rows();
  rows.count = 1;
  await show(new VerticalLayout({ alignV: 'middle', alignH: 'right' }), rows);
  expect(rows.places).toEqual([[0, 60, 25]]);
});

test('across, and in tiles', async () => {
  const across = await show(new HorizontalLayout({ gap: 10 }));
  across.scrollH = 100;
  await tick();
  expect(across.places).toEqual([[2, 100, 0], [3, 150, 0], [4, 200, 0]]);
  const tiles = await show(new TileLayout({ gapH: 10 }));
  tiles.scrollV = 120;
  await tick();
  expect(tiles.places).toEqual([[4, 0, 100], [5, 50, 100], [6, 0, 150], [7, 50, 150], [8, 0, 200], [9, 50, 200]]);
  expect(tiles.contentHeight).toBe(250_000);
});

test('a line may run upwards', async () => {
  class Upwards extends LinearLayout {
    protected override getStartPosition(index: number) {
      return this.target!.height - (index + 1) * 50;
    }
    protected override getIndexInView() {
      const { first, last } = this;
      const { scrollV, height } = this.target!;
      // Higher indexes lie further up, so the first row in view is the one at the bottom edge. At
      // -200 that edge is -100, where row 3 begins; taking 1 off gives -101, within row 4.
      this.first = this.indexAt(scrollV + height - 1);
      this.last = this.indexAt(scrollV);
      return first !== this.first || last !== this.last;
    }
  }
  const rows = await show(new Upwards());
  rows.scrollV = -200;
  await tick();
  expect(rows.places).toEqual([[4, 0, -150], [5, 0, -200]]);
});
