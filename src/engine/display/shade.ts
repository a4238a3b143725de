import type { DisplayObject } from './DisplayObject.ts';
import { own, screen } from './own.ts';

const WHITE = 0xff;

/** Darkens an object with all inside it, from 0 to 1, whatever its own colours, filters and transparency are. */
export function shade(object: DisplayObject, share: number) {
  const light = Math.round(WHITE * (1 - share));
  const tint = (light << 16) | (light << 8) | light;
  const { view } = object[own];
  if (view.tint === tint) return;
  view.tint = tint;
  screen.changed = true;
}
