import { expect, test } from 'vitest';
import { Shape } from './Shape.ts';
import { stage } from './Stage.ts';
import { press } from '../testing.ts';
import { TOUCH_BEGIN } from '../events.ts';

test('a shape is as large as what was drawn, and touched there', () => {
  const shape = stage.addChild(Object.assign(new Shape(), { x: 100, y: 100, touchEnabled: true }));
  shape.fill(0xff0000);
  shape.circle(0, 0, 30);
  shape.rect(-10, 0, 20, 60);
  expect([shape.width, shape.height]).toEqual([60, 90]);
  let touches = 0;
  shape.on(TOUCH_BEGIN, () => touches++);
  press({ x: 75, y: 75 }, 1);
  press({ x: 135, y: 100 }, 2);
  expect(touches).toBe(1);
  shape.clear();
  expect(shape.width).toBe(0);
});

test('a path goes on from where the pen is', () => {
  const shape = new Shape();
  shape.fill(0);
  shape.moveTo(50, 50);
  shape.arc(50, 50, 50, -90, 0);
  expect([shape.width, shape.height]).toEqual([expect.closeTo(50), expect.closeTo(50)]);
});
