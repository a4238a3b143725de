import type { Point } from '../../../engine/display/space.ts';
import { MathUtils } from '../../../core/values/MathUtils.ts';
import { type Flying, SkillPath } from './SkillLerp.ts';

/** A curved path, drawn by two points beside it. */
export class SkillBezierCurve extends SkillPath {
  constructor(display: Flying, private readonly points: readonly [Point, Point, Point, Point]) {
    super(display);
  }

  set factor(share: number) {
    const [a, b, c, d] = this.points;
    const rest = 1 - share;
    const at = (axis: 'x' | 'y') =>
      a[axis] * rest ** 3 + 3 * b[axis] * share * rest ** 2 + 3 * c[axis] * share ** 2 * rest + d[axis] * share ** 3;
    this.display.x = at('x');
    this.display.y = at('y');
    this.turn();
  }
}

type Curve = [Point, Point, Point, Point];

const middle = (a: Point, b: Point): Point => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 });
/** In pixels, for each of its pieces. */
const EXACT = 0.5;

function halves([a, b, c, d]: Curve): [Curve, Curve] {
  const [ab, bc, cd] = [middle(a, b), middle(b, c), middle(c, d)];
  const [abc, bcd] = [middle(ab, bc), middle(bc, cd)];
  const centre = middle(abc, bcd);
  return [[a, ab, abc, centre], [centre, bcd, cd, d]];
}

/** How long a curve is. */
export function bezierLength(curve: Curve): number {
  const [a, b, c, d] = curve;
  const { getDis } = MathUtils;
  const around = getDis(a, b) + getDis(b, c) + getDis(c, d);
  const straight = getDis(a, d);
  // its length lies between the two
  if (around - straight <= EXACT) return (around + straight) / 2;
  const [first, second] = halves(curve);
  return bezierLength(first) + bezierLength(second);
}
