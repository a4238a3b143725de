/*
 * Builds small trees of display objects, has boxesIn turn them into weighted boxes and checks
 * which place freeBand picks among them. The window is also passed as the layer, so boxes and
 * places share its own pixels.
 */
import { expect, test } from 'vitest';
import { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { Label } from '../../engine/text/Label.ts';
import { FallingThings } from '../events/FallingThings.ts';
import { boxesIn, freeBand } from './freeBand.ts';

/**
 * Without a reach it can't move aside: it spans 100 to 450 across, and its top is at most 240.
 */
const BAND = { x: 275, width: 350, height: 60, from: 20, to: 300 };

// In the last row no height is free: at 20 it would cover 350 × 60 = 21000, at 130 only 50 × 60 =
// 3000.
test.each([
  ['above all', [[0, 100, 500, 50]], 20],
  ['between two', [[0, 30, 500, 50], [0, 150, 500, 50]], 80],
  ['beside what stands at the edge', [[0, 30, 90, 50]], 20],
  ['over a ground', [[0, 0, 500, 400]], 20],
  ['where it covers least', [[0, 20, 500, 110], [400, 130, 100, 170]], 130],
] as const)('a band covers nothing that is tapped: %s', (_, boxes, top) => {
  const window = new Group();
  for (const [x, y, width, height] of boxes) window.addChild(Object.assign(new Rect(), { x, y, width, height })).on(TOUCH_TAP, () => {});
  // Were it counted, the first row would no longer give 20.
  const hidden = window.addChild(Object.assign(new Rect(), { y: 20, width: 500, height: 60, visible: false }));
  hidden.on(TOUCH_TAP, () => {});
  expect(freeBand(boxesIn([window], window), BAND).top).toBe(top);
});

test('a band that has a place leaves it only for a much better one', () => {
  const window = new Group();
  const button = window.addChild(Object.assign(new Rect(), { y: 60, width: 500, height: 50 }));
  button.on(TOUCH_TAP, () => {});
  const place = (top: number) => freeBand(boxesIn([window], window), BAND, { x: BAND.x, top }).top;
  // The best top is 110, which covers nothing, so a kept place may cover up to 600: at 109 it
  // covers 350, at 70 already 14000.
  expect([place(150), place(109), place(70)]).toEqual([150, 109, 110]);
});

test('a band that may lie aside does so beside what is read, and keeps off a face if it can', () => {
  const window = new Group();
  window.addChild(Object.assign(new Label(), { text: '75/100', x: 20, width: 160, height: 290 }));
  window.addChild(Object.assign(new UiImage(), { x: 540, width: 180, height: 290 }));
  const { x, top, covers } = freeBand(boxesIn([window], window), { x: 360, reach: 180, width: 340, height: 60, from: 20, to: 300 });
  expect([x, top, covers]).toEqual([360, 20, 0]);
  window.addChild(Object.assign(new Label(), { text: '奖励', x: 180, width: 60, height: 290 }));
  // Nowhere is free now. At 420 the band clears the words, which end at 240, and covers 50 × 60 of
  // the figure at weight 0.1, so 300; at 400 it would cover 2580.
  expect(freeBand(boxesIn([window], window), { x: 360, reach: 180, width: 340, height: 60, from: 20, to: 300 }).x).toBe(420);
});

test.each(['ev_name_3700_png', 'zjm_img_zdsl_png'])('a picture of words is read, and any other one rather covered: %s', (words) => {
  const window = new Group();
  window.addChild(Object.assign(new UiImage(words), { width: 500, height: 100 }));
  window.addChild(Object.assign(new UiImage(), { y: 100, width: 140, height: 200 }));
  // Taken for a plain picture, the upper one would be a ground by its size and not count, and the
  // band would stay at 20.
  expect(freeBand(boxesIn([window], window), BAND).top).toBe(100);
});

test('petals that drift over a scene push nothing about', () => {
  const window = new Group();
  window.addChild(Object.assign(new FallingThings(), { width: 500, height: 300 })).show({ picture: 'petal_png', size: 60, count: 40, speed: 50 });
  expect(freeBand(boxesIn([window], window), BAND)).toEqual({ x: BAND.x, top: BAND.from, covers: 0 });
});
