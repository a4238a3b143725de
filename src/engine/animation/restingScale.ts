import type { DisplayObject } from '../display/DisplayObject.ts';
import { scaleAhead } from './tweens.ts';

/** By object: where something other than its own tweens takes its scale. */
const ends = new WeakMap<DisplayObject, number>();

/** For movements that are made by hand: the object will come to rest at that scale; unset, it has. */
export function restsAt(object: DisplayObject, scale: number | undefined) {
  if (scale === undefined) ends.delete(object);
  else ends.set(object, scale);
}

/** How large the object stands on the stage, beside its own size, once what moves has come to rest. */
export function restingScale(object: DisplayObject): number {
  let scale = 1;
  for (let at: DisplayObject | undefined = object; at; at = at.parent) {
    if (at.scaleY !== 1) scale *= Math.abs(ends.get(at) ?? scaleAhead(at) ?? at.scaleY);
  }
  return scale;
}
