import type { DisplayObject } from './DisplayObject.ts';
import { own } from './own.ts';

// From one object's own space to another's. Scroll offsets move the children, not the group.

export interface Point {
  x: number;
  y: number;
}

export const RADIANS = Math.PI / 180;

export function toParent(object: DisplayObject, x: number, y: number): Point {
  const { scaleX, scaleY, anchorX, anchorY, parent } = object[own];
  const across = (x - anchorX) * scaleX;
  const down = (y - anchorY) * scaleY;
  const cos = Math.cos(object.rotation * RADIANS);
  const sin = Math.sin(object.rotation * RADIANS);
  return {
    x: object.x + across * cos - down * sin - (parent?.[own].scrollH ?? 0),
    y: object.y + across * sin + down * cos - (parent?.[own].scrollV ?? 0),
  };
}

export function fromParent(object: DisplayObject, x: number, y: number): Point {
  const { scaleX, scaleY, anchorX, anchorY, parent } = object[own];
  const across = x - object.x + (parent?.[own].scrollH ?? 0);
  const down = y - object.y + (parent?.[own].scrollV ?? 0);
  const cos = Math.cos(object.rotation * RADIANS);
  const sin = Math.sin(object.rotation * RADIANS);
  return {
    x: (across * cos + down * sin) / (scaleX || Number.EPSILON) + anchorX,
    y: (down * cos - across * sin) / (scaleY || Number.EPSILON) + anchorY,
  };
}

export function toStage(object: DisplayObject, x: number, y: number): Point {
  let point = { x, y };
  for (let at: DisplayObject | undefined = object; at; at = at.parent) point = toParent(at, point.x, point.y);
  return point;
}

export function fromStage(object: DisplayObject, x: number, y: number): Point {
  const { parent } = object;
  const point = parent ? fromStage(parent, x, y) : { x, y };
  return fromParent(object, point.x, point.y);
}
