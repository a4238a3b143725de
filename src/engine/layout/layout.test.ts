import { expect, test, vi } from 'vitest';
import { Container } from '../display/Container.ts';
import { DisplayObject, type Length } from '../display/DisplayObject.ts';
import { RESIZED } from '../events.ts';
import { Group } from '../components/Group.ts';
import { HorizontalLayout, TileLayout, VerticalLayout } from './layouts.ts';
import { naturalHeight, naturalWidth, own, paint } from '../display/own.ts';
import { stage } from '../display/Stage.ts';
import { tick } from '../testing.ts';

/** 100 units of something that flows into whatever width it gets, like text. */
class Flow extends DisplayObject {
  painted = vi.fn();
  #area = 100;
  set area(value: number) {
    this.#area = value;
    this[own].markSize();
  }
  override [naturalWidth]() {
    return this.#area;
  }
  override [naturalHeight](width: number) {
    return width ? this.#area / width : 0;
  }
  override [paint](width: number, height: number) {
    this.painted(width, height);
  }
}

const box = (place: Partial<DisplayObject> = {}) => Object.assign(new Group(), { width: 20, height: 10 }, place);
const placeOf = ({ x, y, width, height }: DisplayObject) => [x, y, width, height];

test.each<[string, Record<string, Length>, number[]]>([
  ['edges', { left: 10, top: 5 }, [10, 5, 20, 10]],
  ['far edges', { right: 10, bottom: -5 }, [170, 95, 20, 10]],
  ['both edges beat the size', { left: 10, right: '10%', top: 0, bottom: 0 }, [10, 0, 170, 100]],
  ['the middle beats edges', { horizontalCenter: 5, left: 0, verticalCenter: 0, top: 0 }, [95, 45, 20, 10]],
  ['shares', { width: '50%', height: '96.25%' }, [0, 0, 100, 96.25]],
  ['scaled box', { right: 0, verticalCenter: 0, scaleX: 2, scaleY: -1 }, [160, 55, 20, 10]],
  ['anchor', { left: 0, anchorOffsetX: 10, anchorOffsetY: 5, top: 0 }, [10, 5, 20, 10]],
  ['texts of a skin', { left: '10', width: '30' }, [10, 0, 30, 10]],
])('%s', async (_name, place, expected) => {
  const parent = box({ width: 200, height: 100 });
  const child = box(place as Partial<DisplayObject>);
  parent.addChild(child);
  expect(placeOf(child)).toEqual(expected);
  stage.addChild(parent);
  await tick();
  expect(placeOf(child)).toEqual(expected);
  expect([child[own].view.x, child[own].view.y]).toEqual(expected.slice(0, 2));
});

test('an axis whose constraint is unset keeps its last place and can be moved again', async () => {
  const child = stage.addChild(box({ right: 0 }));
  await tick();
  child.x = 3;
  expect(child.x).toBe(700);
  child.right = undefined;
  expect(child.x).toBe(700);
  child.x = 3;
  expect(child.x).toBe(3);
});

test('constraints hold only where the parent minds them: elsewhere a place is as set', async () => {
  const column = stage.addChild(Object.assign(new Group(), { width: 100, height: 100, layout: new VerticalLayout() }));
  column.addChild(box());
  const row = column.addChild(box({ right: 0, verticalCenter: 0 }));
  const free = stage.addChild(box({ right: 0, inLayout: false }));
  free.x = 7;
  await tick();
  expect([row, free].map((each) => each.toStage(0, 0))).toEqual([{ x: 0, y: 10 }, { x: 7, y: 0 }]);
});

test('children that are sorted are laid out in their new order', async () => {
  const column = stage.addChild(Object.assign(new Group(), { layout: new VerticalLayout(), autoSort: true }));
  const [a, b] = [1, 2].map((zIndex) => column.addChild(box({ zIndex })));
  await tick();
  a.zIndex = 3;
  await tick();
  expect([a.y, b.y]).toEqual([10, 0]);
});

test('automatic sizes follow the content, read off the stage and at once', () => {
  const flow = new Flow();
  const inner = new Group();
  inner.addChild(flow);
  const outer = new Group();
  outer.addChild(Object.assign(inner, { left: 10, bottom: 7 }));
  expect([outer.width, outer.height]).toEqual([110, 8]);
  flow.area = 50;
  expect(outer.width).toBe(60);
  outer.width = 35;
  Object.assign(inner, { right: 0 });
  flow.width = '100%';
  expect([flow.width, flow.height, outer.height]).toEqual([25, 2, 9]);
  inner.inLayout = false;
  expect(outer.height).toBe(0);
});

test('only what has changed is painted again', async () => {
  const [a, b] = [new Flow(), new Flow()];
  stage.addChild(box({ width: 200 })).addChild(a);
  stage.addChild(new Container()).addChild(b);
  await tick();
  a.area = 80;
  b.x = 5;
  a.alpha = 0.5;
  await tick();
  await tick();
  expect(a.painted.mock.calls).toEqual([[100, 1], [80, 1]]);
  expect(b.painted).toHaveBeenCalledTimes(1);
});

test.each([
  ['down', new VerticalLayout({ gap: 5, paddingTop: 3, alignH: 'center' }), [[5, 3], [0, 18], [10, 33]], [30, 43]],
  ['across', new HorizontalLayout({ gap: -5, paddingLeft: 2 }), [[2, 0], [17, 0], [42, 0]], [52, 10]],
  ['tiles', Object.assign(new TileLayout({ columns: 2 }), { gap: 1, gapV: 2 }), [[0, 0], [31, 0], [0, 12]], [61, 22]],
  ['tiles by columns', new TileLayout({ rows: 2, order: 'columns' }), [[0, 0], [0, 10], [30, 0]], [60, 20]],
])('layout: %s', async (_name, layout, places, size) => {
  const group = new Group();
  group.layout = layout;
  const boxes = [20, 30, 10].map((width) => group.addChild(box({ width })));
  const gone = group.addChildAt(box({ inLayout: false }), 1);
  expect([group.width, group.height]).toEqual(size);
  stage.addChild(group);
  await tick();
  expect(boxes.map(({ x, y }) => [x, y])).toEqual(places);
  gone.inLayout = true;
  await tick();
  expect(boxes[1]).not.toMatchObject({ x: places[1][0], y: places[1][1] });
});

test('shares and justified rows in a layout fill what the paddings leave', async () => {
  const group = stage.addChild(box({ width: 100, height: 100 })) as Group;
  group.layout = new VerticalLayout({ paddingLeft: 10, paddingRight: 10, alignV: 'bottom' });
  const half = group.addChild(box({ width: '50%' as never }));
  await tick();
  expect(placeOf(half)).toEqual([10, 90, 40, 10]);
  group.layout.alignH = 'justify';
  half.width = undefined as never;
  await tick();
  expect(half.width).toBe(80);
});

test('tiles stand together in the middle or at an end of a larger group', async () => {
  const group = stage.addChild(box({ width: 100, height: 50 })) as Group;
  group.layout = new TileLayout({ gap: 10, alignH: 'right', alignV: 'middle' });
  const boxes = [box(), box()].map((each) => group.addChild(each));
  await tick();
  expect(boxes.map(({ x, y }) => [x, y])).toEqual([[50, 20], [80, 20]]);
});

test('content that shrinks takes the scroll offset along; offsets are else taken as set', async () => {
  const group = stage.addChild(box({ width: 100, height: 100 })) as Group;
  const tall = group.addChild(box({ height: 500 }));
  await tick();
  group.scrollV = 450;
  await tick();
  expect(group.scrollV).toBe(450);
  expect(tall.toStage(0, 0).y).toBe(-450);
  tall.height = 300;
  await tick();
  expect(group.scrollV).toBe(200);
});

test('a group tells when its size has changed', async () => {
  const resized = vi.fn();
  const group = new Group();
  group.on(RESIZED, resized);
  stage.addChild(group).addChild(box());
  await tick();
  await tick();
  expect(resized).toHaveBeenCalledTimes(1);
  group.width = 5;
  group.layoutNow();
  expect(resized).toHaveBeenCalledTimes(2);
});
