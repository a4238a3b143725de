import { random } from '../../engine/loop.ts';
import type { Point } from '../../engine/display/space.ts';
import { math } from '../../framework/data/math.ts';
import { Vec2 } from '../../framework/data/Vec2.ts';

interface Box extends Point {
  width: number;
  height: number;
}

const { toDegree: getAngle, toRadian: getRadian } = math;

/** The direction from the first point to the second in radians: 0 to the right, growing clockwise. */
const getRadian2 = (x1: number, y1: number, x2: number, y2: number) => Math.atan2(y2 - y1, x2 - x1);
const getDistance = (x1: number, y1: number, x2: number, y2: number) => Math.hypot(x2 - x1, y2 - y1);
// "+ 0" makes -0 a plain 0
const getAngleIn360 = (angle: number) => (((angle % 360) + 360) % 360) + 0;

/** Angles, distances, areas and curves. Angles are in degrees where nothing else is said. */
export const MathUtils = {
  getAngle,
  getRadian,
  getRadian2,
  getAngleIn360,
  getAngleIn360ByPos: (x1: number, y1: number, x2: number, y2: number) =>
    getAngleIn360(getAngle(getRadian2(x1, y1, x2, y2))),

  /** How a picture that points up is turned to face the second point. */
  lookAngle: (x1: number, y1: number, x2: number, y2: number) => getAngle(getRadian2(x1, y1, x2, y2)) + 90,

  getDistance,
  getDis: (a: Point, b: Point) => getDistance(a.x, a.y, b.x, b.y),

  getRadianPos: (x: number, y: number, radian: number, distance: number): [number, number] =>
    [x + distance * Math.cos(radian), y + distance * Math.sin(radian)],
  getAngelPos: (x: number, y: number, angle: number, distance: number) =>
    MathUtils.getRadianPos(x, y, getRadian(angle), distance),

  /** Whether a point lies in the rhombus between the middles of a box's sides. */
  pointInLingxingEx(width: number, height: number, x: number, y: number) {
    const slope = (height / width) * x;
    const half = height / 2;
    return y >= half - slope && y <= 3 * half - slope && y <= half + slope && y >= slope - half;
  },

  rectIntersectsRect: (a: Box, b: Box) =>
    a.x <= b.x + b.width && b.x <= a.x + a.width && a.y <= b.y + b.height && b.y <= a.y + a.height,
  rectContainsPoint: (box: Box, { x, y }: Point) => MathUtils.rectContainsPoint2(box, x, y),
  rectContainsPoint2: (box: Box, x: number, y: number) =>
    x >= box.x && x <= box.x + box.width && y >= box.y && y <= box.y + box.height,

  /** Row (`x`) and column (`y`) of an index. */
  getPiToXY: (index: number, rowLength: number): Point => ({ x: Math.floor(index / rowLength), y: index % rowLength }),

  /** The point of the ellipse within a box that lies in a direction from its middle. */
  getArcPoint({ x, y, width, height }: Box, angle: number): Point {
    if (!width || !height) return { x, y };
    const [cos, sin] = [Math.cos(getRadian(angle)), Math.sin(getRadian(angle))];
    const [a, b] = [width / 2, height / 2];
    const radius = (a * b) / Math.hypot(a * sin, b * cos);
    return { x: x + a + radius * cos, y: y + b + radius * sin };
  },

  /** A point of a curve, from the first control point at 0 to the last at 1. */
  bezier(t: number, points: readonly Point[]): Vec2 {
    const degree = points.length - 1;
    const { factorial } = MathUtils;
    const sum = new Vec2();
    for (const [k, { x, y }] of points.entries()) {
      const choices = factorial(degree) / (factorial(k) * factorial(degree - k));
      const share = choices * (1 - t) ** (degree - k) * t ** k;
      sum.x += share * x;
      sum.y += share * y;
    }
    return sum;
  },

  factorial: (n: number): number => (n <= 1 ? 1 : n * MathUtils.factorial(n - 1)),

  /** Close to a normal distribution around 0, always between -6 and 6. */
  uniform2NormalDistribution() {
    let sum = -6;
    for (let i = 0; i < 12; i++) sum += random();
    return sum;
  },
  getNumberInNormalDistribution: (mean: number, spread: number) =>
    mean + spread * MathUtils.uniform2NormalDistribution(),

  /** A whole number from `min` to `max`. */
  randomNum: (min: number, max: number) => min + Math.floor(random() * (max - min + 1)),
};
