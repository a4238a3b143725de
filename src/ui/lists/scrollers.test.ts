import { beforeEach, expect, test, vi } from 'vitest';
import { ArrayCollection } from '../../engine/components/ArrayCollection.ts';
import { Group } from '../../engine/components/Group.ts';
import type { Layout } from '../../engine/layout/Layout.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { List } from '../../engine/components/List.ts';
import { Scroller } from '../../engine/scrolling/Scroller.ts';
import { stage } from '../../engine/display/Stage.ts';
import { advance, lift, move, press, tap, tick } from '../../engine/testing.ts';
import { startKit } from '../testing.ts';
import { CCScroller } from './CCScroller.ts';
import { CommonRectRollerView } from './CommonRectRollerView.ts';
import { CScroller } from './CScroller.ts';
import { CVerticalLayout } from './CVerticalLayout.ts';
import { ScrollEvent } from './ScrollEvent.ts';

const SIZE = { width: 200, height: 400 };

/** Rows 50 high. */
function makeList(count: number, layout: Layout = new VerticalLayout()) {
  return Object.assign(new List(), {
    rendererSkin: '<Skin width="200" height="50"/>', layout, source: new ArrayCollection(Array.from({ length: count }, (_, i) => i)),
  });
}

/** The scroller takes the finger over after the first few pixels. */
async function drag(way: number, holdMs = 200) {
  press({ x: 100, y: 200 });
  const start = 200 + 20 * Math.sign(way);
  for (let i = 0; i <= 5; i++) {
    move({ x: 100, y: start + (way * i) / 5 });
    await tick();
  }
  await advance(holdMs);
  lift();
}

beforeEach(startKit);

test('a scroller pages by its arrows and tells where it rests', async () => {
  const list = makeList(20);
  const scroller = stage.addChild(Object.assign(new CCScroller(), { viewport: list, ...SIZE }));
  const told: string[] = [];
  for (const type of [CCScroller.REACH_START, ScrollEvent.REACH_RANGE, ScrollEvent.REACH_END]) {
    scroller.on(type, () => told.push(type));
  }
  const reached = vi.fn();
  scroller.setObjFuc(undefined, reached);
  await advance(300);
  const arrows = () => [scroller.btnUp.visible, scroller.btnDown.visible];
  expect(arrows()).toEqual([false, true]);
  tap(scroller.btnDown);
  expect([list.scrollV, arrows()]).toEqual([400, [true, true]]);
  tap(scroller.btnDown);
  expect([list.scrollV, arrows()]).toEqual([600, [true, false]]);
  tap(scroller.btnUp);
  expect(list.scrollV).toBe(200);
  for (const way of [-50, -390, 190]) {
    await drag(way);
    await advance(1000);
  }
  expect(told).toEqual(['reach_range', 'reach_end', 'reach_range']);
  expect(reached.mock.calls).toEqual([[true]]);
  scroller.scrollTo(list, 10);
  expect(list.scrollV).toBe(150);
  scroller.scrollTo(list, 99);
  expect(list.scrollV).toBe(150);
  scroller.init();
  expect([list.scrollV, arrows()]).toEqual([0, [false, false]]);
});

test('a scroller whose content fits has no arrows', async () => {
  const scroller = stage.addChild(Object.assign(new CCScroller(), { viewport: makeList(3), ...SIZE }));
  await advance(300);
  expect([scroller.btnUp.visible, scroller.btnDown.visible]).toEqual([false, false]);
});

test('a frame pages what it holds, and tells of every look', async () => {
  const view = stage.addChild(Object.assign(new CommonRectRollerView(), SIZE));
  const list = makeList(20);
  const updated = vi.fn();
  view.setCallFunc(updated, view);
  view.open(Object.assign(new Scroller(), { viewport: list }));
  await tick();
  await tick();
  const arrows = () => [view.upArrow.visible, view.downArrow.visible, view.leftArrow.visible, view.rightArrow.visible];
  expect(arrows()).toEqual([false, true, false, false]);
  const offsets = [];
  for (let i = 0; i < 3; i++) {
    tap(view.downArrow);
    await tick();
    offsets.push(list.scrollV);
  }
  expect([offsets, arrows()]).toEqual([[400, 600, 600], [true, false, false, false]]);
  expect(updated).toHaveBeenCalled();
  view.everShowButton = true;
  list.scrollV = 0;
  await tick();
  expect(arrows()).toEqual([true, true, true, true]);
  view.close();
  updated.mockClear();
  list.scrollV = 100;
  await tick();
  expect(updated).not.toHaveBeenCalled();
});

test('rows stack upward from the bottom; too few hang from the top', async () => {
  const layout = new CVerticalLayout({ gap: 10 });
  const list = makeList(20, layout);
  stage.addChild(Object.assign(new CScroller(), { viewport: list, ...SIZE }));
  await tick();
  const places = () => [0, 1, 2].map((i) => list.rowAt(i)?.y);
  expect([places(), list.contentHeight, list.rowAt(10)]).toEqual([[350, 290, 230], 1190, undefined]);
  list.source.replaceAll([1, 2, 3]);
  await tick();
  expect([places(), list.contentHeight]).toEqual([[120, 60, 0], 170]);
  list.source.clear();
  await tick();
  expect(list.contentHeight).toBe(0);
});

test('a list that grows upward is dragged from its bottom up to its top, and returns from beyond', async () => {
  const list = makeList(20, new CVerticalLayout());
  const scroller = stage.addChild(Object.assign(new CScroller(), { viewport: list, ...SIZE }));
  await tick();
  await drag(150);
  expect(list.scrollV).toBe(-150);
  expect(list.rowAt(2)!.y).toBe(250);
  // thrown: it flies to the top, a little beyond, and back
  for (let i = 0; i < 3; i++) {
    await drag(190, 0);
    await advance(3000);
  }
  expect(list.scrollV).toBe(-600);
  scroller.init();
  await drag(-100);
  expect(list.scrollV).toBeGreaterThan(0);
  await advance(1000);
  expect(list.scrollV).toBe(0);
});

test('a finger holds content that flies upward', async () => {
  const list = makeList(100, new CVerticalLayout());
  stage.addChild(Object.assign(new CScroller(), { viewport: list, ...SIZE }));
  await tick();
  await drag(100, 0);
  await advance(100);
  press({ x: 100, y: 200 });
  const { scrollV } = list;
  await advance(500);
  expect(scrollV).toBeLessThan(-100);
  expect(list.scrollV).toBe(scrollV);
  lift();
});

test('a group with free content pages too', async () => {
  const content = new Group();
  content.addChild(Object.assign(new Group(), { width: 1000, height: 100 }));
  const view = stage.addChild(Object.assign(new CommonRectRollerView(), SIZE));
  view.open(Object.assign(new Scroller(), { viewport: content }));
  await tick();
  await tick();
  tap(view.rightArrow);
  expect(content.scrollH).toBe(200);
});
