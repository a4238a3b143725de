import { expect, test } from 'vitest';
import { Container } from '../../../engine/display/Container.ts';
import { bezierLength } from './SkillBezierCurve.ts';
import type { BallisticParam } from './SkillPlayer.ts';
import { SkillTransform } from './SkillTransform.ts';

const ZERO = { x: 0, y: 0 };

function fly(ballistic: Partial<BallisticParam>, side = 1) {
  const display = Object.assign(new Container(), { scaleX: side === 1 ? -1 : 1 });
  const param = { x: 0, y: 0, offsetX: 0, offsetY: 0, delay: 0, side, scale: 1 };
  const transform = new SkillTransform(param, {
    curve: 3, point: ZERO, speed: 600, target: { x: 300, y: 0 }, c1: ZERO, c2: ZERO, rotateEnable: false,
    extraDistance: 0, ...ballistic,
  });
  transform.setDisplay(display);
  const ms = () => {
    let time = 0;
    for (; !transform.isFinish(); time++) transform.update(1);
    return time;
  };
  return { display, transform, ms };
}

test.each([
  ['300 pixels at 600 in half a second', {}, 267],
  ['never longer than two seconds', { target: { x: 9000, y: 0 } }, 2017],
  ['too close for a curve', { curve: 1, target: { x: 150, y: 0 }, c1: { x: 0, y: -900 } }, 142],
  ['at the target at once, for some time', { curve: 2, speed: 0 }, 1517],
  ['on past the target', { extraDistance: 300 }, 517],
])('a flight: %s', (_, ballistic, expected) => {
  expect(fly(ballistic).ms()).toBe(expected);
});

test('pictures face left: those of both sides point where they fly', () => {
  const up = { x: 0, y: -300 };
  for (const [side, target, rotation] of [[1, { x: 300, y: 0 }, 0], [2, { x: -300, y: 0 }, 0], [1, up, -90], [2, up, 90]] as const) {
    const { display, transform } = fly({ rotateEnable: true, target }, side);
    transform.update(50);
    expect(display.rotation).toBeCloseTo(rotation);
  }
});

test('the length of a curve', () => {
  const line = [0, 1, 2, 3].map((i) => ({ x: i * 100, y: 0 })) as Parameters<typeof bezierLength>[0];
  expect(bezierLength(line)).toBe(300);
  // close to a quarter of a circle
  const arc = bezierLength([{ x: 100, y: 0 }, { x: 100, y: 55.23 }, { x: 55.23, y: 100 }, { x: 0, y: 100 }]);
  expect(arc).toBeCloseTo(157.1, 0);
});
