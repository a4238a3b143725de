import type { DisplayObject } from '../../engine/display/DisplayObject.ts';

/** Places an object, if there is one. */
export function pos(object: DisplayObject | undefined, x: number | { x: number; y: number }, y = 0): void {
  if (object) Object.assign(object, typeof x === 'number' ? { x, y } : { x: x.x, y: x.y });
}
