import { beforeEach, expect, test } from 'vitest';
import type { Group } from '../components/Group.ts';
import { type FingerEvent, TOUCH_END, TOUCH_TAP } from '../events.ts';
import { advance, breakOff, lift, move, press, tap } from '../testing.ts';
import { own } from './own.ts';
import { stage } from './Stage.ts';
import { lastTapped } from './taps.ts';
import { heard, square, twoSquares } from './testing.ts';

let panel: Group;
let a: Group;
let b: Group;

beforeEach(() => {
  ({ panel, a, b } = twoSquares());
});

test('a tap', () => {
  tap(a);
  expect(heard).toEqual(['begin a', 'begin panel', 'end a', 'end panel', 'tap a', 'tap panel']);
});

test('moves go to the pressed object, wherever the finger is', () => {
  press(a);
  heard.length = 0;
  move(b);
  move(b);
  expect(heard).toEqual(['move a', 'move panel']);
});

test('lifted on another object: the one gets the end, the other hears of it, their parent is tapped', () => {
  press(a);
  move(b);
  heard.length = 0;
  lift();
  expect(heard).toEqual(['end b', 'end panel', 'out a', 'tap panel']);
});

test('lifted beside everything, the stage is tapped', () => {
  const taps: unknown[] = [];
  stage.on(TOUCH_TAP, (e: FingerEvent) => taps.push(e.target));
  press(a);
  move({ x: 500, y: 900 });
  heard.length = 0;
  lift();
  expect(heard).toEqual(['out a', 'out panel']);
  expect(taps).toEqual([stage]);
});

test('what leaves the stage is told, and its parent takes its place', () => {
  const row = square('row', panel);
  square('button', row);
  press(row);
  heard.length = 0;
  row.removeSelf();
  expect(heard).toEqual(['cancel button', 'cancel row']);
  heard.length = 0;
  lift();
  expect(heard).toEqual(['end a', 'end panel', 'tap panel']);
});

test('an object that the end of the touch took away is not tapped', () => {
  a.on(TOUCH_END, () => panel.removeSelf());
  press(a);
  heard.length = 0;
  lift();
  expect(heard).toEqual(['end a', 'end panel']);
});

test('a scroller that wants the drag takes the finger; the others hear that the touch was broken off', async () => {
  const taken: string[] = [];
  panel[own].taker = {
    wants: (across) => across !== 0,
    take: () => taken.push('take'),
    follow: (x) => taken.push(`follow ${x}`),
    release: () => taken.push('release'),
  };
  await advance(400);
  press({ x: 50, y: 50 });
  heard.length = 0;
  move({ x: 60, y: 80 });
  move({ x: 61, y: 50 });
  move({ x: 90, y: 50 });
  lift();
  expect(heard).toEqual(['move a', 'move panel', 'cancel a', 'cancel panel']);
  expect(taken).toEqual(['take', 'follow 90', 'release']);
  // whoever remembers what was touched last can tell the next drag from this one
  const before = lastTapped();
  press({ x: 50, y: 50 });
  move({ x: 90, y: 50 });
  lift();
  expect([before.length, lastTapped() === before]).toEqual([0, false]);
});

test('a touch that the host breaks off taps nobody', () => {
  press(a);
  heard.length = 0;
  breakOff();
  lift();
  expect(heard).toEqual(['cancel a', 'cancel panel']);
});

test('each finger has its own sequence, up to the stage\'s number', () => {
  stage.maxTouches = 2;
  press(a, 1);
  press(b, 2);
  press(panel, 3);
  heard.length = 0;
  lift(3);
  lift(2);
  expect(heard).toEqual(['end b', 'end panel', 'tap b', 'tap panel']);
});

test('code that sends a touch type makes just that touch, in the middle of the object', () => {
  const points: number[][] = [];
  b.on(TOUCH_TAP, ({ stageX, stageY, localX, localY }: FingerEvent) => points.push([stageX, stageY, localX, localY]));
  b.dispatchEventWith(TOUCH_TAP);
  expect(heard).toEqual(['tap b']);
  expect(points).toEqual([[250, 50, 50, 50]]);
});
