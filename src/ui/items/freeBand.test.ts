import { expect, test } from 'vitest';
import { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { freeBand } from './freeBand.ts';

test.each([
  ['above all', [[0, 100, 500, 50]], 20],
  ['between two', [[0, 30, 500, 50], [0, 150, 500, 50]], 80],
  ['beside what stands at the edge', [[0, 30, 90, 50]], 20],
  ['over a ground', [[0, 0, 500, 400]], 20],
  ['where it covers least', [[0, 20, 500, 110], [400, 130, 100, 170]], 130],
] as const)('a band covers nothing that is tapped: %s', (_, boxes, top) => {
  const window = new Group();
  for (const [x, y, width, height] of boxes) window.addChild(Object.assign(new Rect(), { x, y, width, height })).on(TOUCH_TAP, () => {});
  const hidden = window.addChild(Object.assign(new Rect(), { y: 20, width: 500, height: 60, visible: false }));
  hidden.on(TOUCH_TAP, () => {});
  expect(freeBand([window], window, { left: 100, right: 450, height: 60, from: 20, to: 300 })).toBe(top);
});

test('a band that has a place leaves it only for a much better one', () => {
  const window = new Group();
  const button = window.addChild(Object.assign(new Rect(), { y: 60, width: 500, height: 50 }));
  button.on(TOUCH_TAP, () => {});
  const place = (now: number) => freeBand([window], window, { left: 100, right: 450, height: 60, from: 20, to: 300 }, now);
  expect([place(150), place(109), place(70)]).toEqual([150, 109, 110]);
});
