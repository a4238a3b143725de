import { Matrix } from 'pixi.js';
import type { DisplayObject } from './DisplayObject.ts';
import { own } from './own.ts';
import { RADIANS } from './space.ts';

/** How an object's own space lies in another one. */
export type Way = Matrix;

/** `toStage` for whoever goes down through many objects: it goes on from the parent's way, which is worked out when not given. */
export function wayToStage(object: DisplayObject, above = object.parent && wayToStage(object.parent)): Way {
  const { scaleX, scaleY, anchorX, anchorY, parent } = object[own];
  const x = object.x - (parent?.[own].scrollH ?? 0);
  const y = object.y - (parent?.[own].scrollV ?? 0);
  const way = new Matrix().setTransform(x, y, anchorX, anchorY, scaleX, scaleY, object.rotation * RADIANS, 0, 0);
  return above ? way.prepend(above) : way;
}
