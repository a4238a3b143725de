/*
 * Tests a list together with its collection and its rows: which rows exist, which are drawn again
 * after a change, and what a tap selects. Rows record what they draw in one shared array, which
 * tests empty just before the step they look at. Changes show up only after a tick or after time
 * has advanced, so the awaits between change and assertion are needed.
 */
import { observable } from 'mobx';
import { expect, test, vi } from 'vitest';
import { ArrayCollection } from './ArrayCollection.ts';
import { ITEM_TAP, TOUCH_TAP } from '../events.ts';
import { Group } from './Group.ts';
import { List } from './List.ts';
import { ListRow } from './ListRow.ts';
import { stage } from '../display/Stage.ts';
import { follow, REDRAW_MS } from '../state.ts';
import { advance, tap, tick } from '../testing.ts';
import { VerticalLayout } from '../layout/layouts.ts';

let drawn: unknown[] = [];
/**
 * Every row is 50 high, which the expected positions and sizes below are worked out from.
 */
class Row extends ListRow {
  constructor() {
    super();
    this.hollow = false;
    Object.assign(this, { width: 100, height: 50 });
  }

  protected override dataChanged() {
    drawn.push(this.data);
  }
}

const numbers = (count: number) => Array.from({ length: count }, (_, i) => i);

/**
 * The record is emptied before the tick, so the rows that the tick draws are still in it. Options
 * come last and override the defaults.
 */
async function open(count: number, options: Partial<List> = {}) {
  const source = new ArrayCollection<unknown>(numbers(count));
  const list = Object.assign(new List(), { rendererClass: Row, source, width: 100, height: 200, ...options });
  stage.addChild(list);
  drawn = [];
  await tick();
  return { list, source };
}

test('only the rows in view exist, and are used again when the list scrolls', async () => {
  const { list } = await open(10_000);
  // A height of 200 holds four rows of 50, and one more covers a row that is partly scrolled in.
  // The content still counts all 10,000 rows.
  expect([list.numChildren, list.contentHeight]).toEqual([5, 500_000]);
  const rows = new Set(numbers(5).map((i) => list.rowAt(i)));
  // Forty steps of 25 scroll by 1000, which is 20 rows, so row 20 ends up first, at y 1000. The
  // set collects distinct row objects: without reuse it would hold far more than 7.
  for (let i = 1; i <= 40; i++) {
    list.scrollV = i * 25;
    await tick();
    for (let j = 0; j < list.numChildren; j++) rows.add(list.getChildAt(j) as ListRow);
  }
  expect(rows.size).toBeLessThanOrEqual(7);
  expect([list.rowAt(0), list.rowAt(20)!.data, list.rowAt(20)!.y]).toEqual([undefined, 20, 1000]);
  expect((list.getChildAt(0) as ListRow).itemIndex).toBe(20);
});

test('rows move when the gap or the padding of a shown list changes', async () => {
  const { list } = await open(10);
  Object.assign(list.layout!, { gap: 10, paddingTop: 5 });
  await tick();
  // Row 2 lies at 5 + 2 * (50 + 10) = 125, and the content is 5 + 10 * 50 + 9 * 10 = 595 high.
  expect([list.rowAt(0)!.y, list.rowAt(2)!.y, list.contentHeight]).toEqual([5, 125, 595]);
});

test('a change of the collection draws the rows that it concerns', async () => {
  const { list, source } = await open(3);
  const redrawn = async (change: () => void) => {
    drawn = [];
    change();
    await tick();
    return drawn;
  };
  const item = { name: 'x' };
  expect(await redrawn(() => source.replaceAt(item, 1))).toEqual([item]);
  expect(await redrawn(() => source.itemUpdated(item))).toEqual([item]);
  expect(await redrawn(() => source.refresh())).toEqual([0, item, 2]);
  expect(await redrawn(() => source.add(3))).toEqual([3]);
  // Equal items are drawn too, because replacing the whole list concerns every row in view.
  expect(await redrawn(() => source.replaceAll([5, 5]))).toEqual([5, 5]);
  expect(list.numChildren).toBe(2);
  expect(await redrawn(() => source.clear())).toEqual([]);
  expect([list.numChildren, list.contentHeight]).toEqual([0, 0]);
});

test('a tap that rises from a row selects its item, unless it is stopped', async () => {
  const { list } = await open(3);
  const seen: unknown[] = [];
  list.on(ITEM_TAP, ({ data }) => seen.push(data));
  tap(list.rowAt(1)!);
  expect(seen).toEqual([{ item: 1, itemIndex: 1, itemRenderer: list.rowAt(1) }]);
  expect([list.selectedIndex, list.rowAt(1)!.selected, list.rowAt(0)!.selected]).toEqual([1, true, false]);
  // The row's own listener stops the tap before it rises to the list, so no second item tap is
  // seen.
  list.rowAt(2)!.on(TOUCH_TAP, (event) => event.stopPropagation());
  tap(list.rowAt(2)!);
  expect(seen).toHaveLength(1);
});

test('a list that is not virtual has all its rows, and is as large as they are', async () => {
  const { list, source } = await open(12, { virtual: false, height: undefined, layout: new VerticalLayout({ gap: 10 }) });
  // Twelve rows and eleven gaps make 12 * 50 + 11 * 10 = 710; the last row starts at 11 * 60 =
  // 660.
  expect([list.numChildren, list.height, list.rowAt(11)!.y]).toEqual([12, 710, 660]);
  source.replaceAll([1]);
  await tick();
  expect([list.numChildren, list.height]).toEqual([1, 50]);
});

test('rows show their item again when their view comes back', async () => {
  const { list } = await open(2);
  list.removeSelf();
  drawn = [];
  stage.addChild(list);
  await tick();
  expect(drawn).toEqual([0, 1]);
});

test('a row on its own waits for the stage, and then runs once', () => {
  const row = new Row();
  drawn = [];
  row.data = 1;
  row.data = 2;
  expect(drawn).toEqual([]);
  const parent = stage.addChild(new Group());
  parent.addChild(row);
  row.data = 2;
  // Two values set before the stage give one draw, with the later value. Setting the same value
  // again on the stage draws once more.
  expect(drawn).toEqual([2, 2]);
});

test('a row is drawn again when what it read has changed, it alone and once, as long as it shows that', async () => {
  const prices = observable.map([[0, 10], [1, 20], [2, 30]]);
  class Priced extends Row {
    protected override dataChanged() {
      drawn.push(`${this.data}: ${prices.get(this.data)}`);
    }
  }
  const after = async (change: () => void) => {
    drawn = [];
    change();
    await advance(150);
    return drawn;
  };
  const { list, source } = await open(3, { rendererClass: Priced });
  // Two changes to one price in a row give a single draw, with the last price, and the other rows
  // stay as they are.
  expect(await after(() => [11, 12].forEach((price) => prices.set(0, price)))).toEqual(['0: 12']);
  // the view gives new data because of the same change
  const stop = follow(() => source.replaceAll([prices.get(2)! > 30 ? 1 : 0, 2]), { delay: REDRAW_MS });
  await advance(150);
  // At 31 the view swaps item 0 for item 1, while the row of item 2 has also read that price. Each
  // row must still be drawn only once.
  expect(await after(() => prices.set(2, 31))).toEqual(['1: 20', '2: 31']);
  // From here on, any redraw comes from the rows themselves and not from the view's new data.
  stop();
  // Item 0 is no longer shown, so the row that once read its price must not react to it.
  expect(await after(() => prices.set(0, 13))).toEqual([]);
  expect(await after(() => prices.set(1, 21))).toEqual(['1: 21']);
  list.removeSelf();
  expect(await after(() => prices.set(1, 22))).toEqual([]);
});

test('a row that an observer draws is followed by that one alone', async () => {
  const price = observable.box(1);
  const row = stage.addChild(new (class extends Row {
    protected override dataChanged() {
      drawn.push([this.data, price.get()]);
    }
  })());
  drawn = [];
  let runs = 0;
  const stop = follow(() => (row.data = ++runs), { delay: REDRAW_MS });
  price.set(2);
  await advance(150);
  // The price is read while the observer sets the data, so its change runs the observer again. A
  // third entry would mean that the row had followed the price as well.
  expect(drawn).toEqual([[1, 1], [2, 2]]);
  stop();
});

test('one broken row leaves the others', async () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  class Broken extends Row {
    protected override dataChanged() {
      if (this.data === 1) throw new Error('broken');
    }
  }
  const { list } = await open(3, { rendererClass: Broken });
  // The error of item 1 is reported once, and all three rows are still there.
  expect([list.numChildren, report.mock.calls.length]).toEqual([3, 1]);
  report.mockRestore();
});
