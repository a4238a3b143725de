import { MathUtils } from '../../../core/values/MathUtils.ts';
import type { DisplayObject } from '../../../engine/display/DisplayObject.ts';
import type { Point } from '../../../engine/display/space.ts';
import { ease } from '../../../engine/animation/tweens.ts';
import { math } from '../../../framework/data/math.ts';
import { FightConst } from '../../simulation/FightConst.ts';
import { bezierLength, SkillBezierCurve } from './SkillBezierCurve.ts';
import { type Flying, SkillLerp, type SkillPath } from './SkillLerp.ts';
import type { BallisticParam, SkillPlayerParam } from './SkillPlayer.ts';

export const Curve = { CURVED: 1, JUMP: 2 } as const;

/** Closer than this a shot flies straight. */
const CURVE_DIS_LIMIT = 200;
const HALF_TURN = 180;
/** Speeds are pixels in this time. */
const SPEED_MS = 500;
const LONGEST_MS = 2000;
const JUMP_MS = 1500;
const ENDLESS_MS = 999_999;
/** The last frame of a flight is seen. */
const LAST_FRAME_MS = 16;

/** The flight of one shot. */
export class SkillTransform implements Flying {
  private display?: DisplayObject;
  private path?: SkillPath;
  private duration = 0;
  private total = 0;
  private angle = 0;

  constructor(private readonly param: SkillPlayerParam, private readonly ballistic: BallisticParam) {}

  // the path moves these

  get x() {
    return this.display?.x ?? 0;
  }

  set x(value: number) {
    if (this.display) this.display.x = value;
  }

  get y() {
    return this.display?.y ?? 0;
  }

  set y(value: number) {
    if (this.display) this.display.y = value;
  }

  get rotation() {
    return this.angle;
  }

  /** Mirrored pictures point the other way. */
  set rotation(value: number) {
    this.angle = value;
    if (this.display) this.display.rotation = this.display.scaleX < 0 ? value - HALF_TURN : value;
  }

  /** Plans the way and puts the display at its beginning. */
  setDisplay(display: DisplayObject) {
    this.display = display;
    this.duration = 0;
    this.pathPlanning();
    if (this.path) this.path.factor = 0;
  }

  update(dt: number) {
    this.duration += dt;
    if (this.isFinish() || !this.path) return;
    this.path.factor = ease.sineIn(Math.min(1, this.duration / this.total));
  }

  isFinish() {
    return this.duration > this.total + LAST_FRAME_MS;
  }

  onExit() {
    this.display = this.path = undefined;
  }

  private pathPlanning() {
    const { param, ballistic } = this;
    const { curve, speed } = ballistic;
    const { x: dx, y: dy } = spread(ballistic.point);
    const start = { x: param.x + dx, y: param.y + dy };
    const target = beyond(start, { x: ballistic.target.x + dx, y: ballistic.target.y + dy }, ballistic.extraDistance);
    Object.assign(this, start);
    if (curve === Curve.JUMP) {
      Object.assign(this, target);
      this.total = speed || JUMP_MS;
    } else if (speed) {
      this.total = Math.min(LONGEST_MS, (this.plan(start, target) * SPEED_MS) / speed);
    } else {
      this.total = ENDLESS_MS;
    }
  }

  /** Answers how long the way is. */
  private plan(start: Point, target: Point) {
    const { curve, c1, c2, rotateEnable } = this.ballistic;
    const distance = MathUtils.getDis(start, target);
    let length = distance;
    if (curve === Curve.CURVED && distance >= CURVE_DIS_LIMIT) {
      const towards = target.x < start.x ? -1 : 1;
      const beside = (offset: Point) => ({ x: start.x + offset.x * towards, y: start.y + offset.y });
      const points: [Point, Point, Point, Point] = [start, beside(c1), beside(c2), target];
      this.path = new SkillBezierCurve(this, points);
      length = bezierLength(points);
    } else {
      this.path = new SkillLerp(this, start, target);
    }
    this.path.trace = rotateEnable;
    if (rotateEnable) this.path.traceDiffAngle = this.param.side === FightConst.SIDE_LEFT ? HALF_TURN : -HALF_TURN;
    return length;
  }
}

/** Shots at one place scatter a little. */
function spread({ x, y }: Point): Point {
  if (!x) return { x: 0, y: 0 };
  return { x: math.randomRangeInt(-x, x), y: math.randomRangeInt(-y, y) };
}

/** Some shots fly on past their target. */
function beyond(start: Point, target: Point, distance: number): Point {
  if (!distance) return target;
  const angle = MathUtils.getAngleIn360ByPos(start.x, start.y, target.x, target.y);
  const [x, y] = MathUtils.getAngelPos(target.x, target.y, angle, distance);
  return { x, y };
}
