import type { Container } from '../engine/display/Container.ts';
import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { Group } from '../engine/components/Group.ts';
import { Shape } from '../engine/display/Shape.ts';
import type { Point } from '../engine/display/space.ts';
import { MathUtils } from './values/MathUtils.ts';

const { getAngle, getRadian2, getDistance } = MathUtils;
const CYAN = 0x00ffff;

/** Aiming and flying, and the shade that shows how long something cools down. */
export const utils = {
  getDistance,
  getAngle,
  getRadian2,
  getDuration: (distance: number, speed: number) => distance / speed,

  /** How a picture that points right is turned to face the second point. */
  lookAngle: (x1: number, y1: number, x2: number, y2: number) => getAngle(getRadian2(x1, y1, x2, y2)),
  aimTarget: (from: Point, to: Point) => utils.lookAngle(from.x, from.y, to.x, to.y),

  /** Leaves only a sector of the holder visible: all of it with a ratio of 1, from twelve o'clock on. */
  changeGraphics(
    container: Container, holder: DisplayObject, mask: Shape, ratio: number, isAnticlockwise = false, start = -90,
  ) {
    const [x, y] = [container.width / 2, container.height / 2];
    Object.assign(mask, { x, y, rotation: start, scaleY: -1 });
    holder.mask = mask;
    mask.clear();
    mask.fill(CYAN);
    mask.moveTo(0, 0);
    mask.arc(0, 0, Math.max(x, y), 0, Math.round(360 * ratio), isAnticlockwise);
    mask.lineTo(0, 0);
    mask.endFill();
  },

  drawCircle(x: number, y: number, radius: number, alpha = 0.5): Group {
    const circle = new Shape();
    circle.fill(0, alpha);
    circle.line(2, 0);
    circle.circle(x, y, radius);
    const group = new Group();
    group.addChild(circle);
    return group;
  },
};
