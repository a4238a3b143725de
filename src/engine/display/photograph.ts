import type { DisplayObject } from './DisplayObject.ts';
import { own, screen } from './own.ts';
import { Texture } from './Texture.ts';

/** A picture of an object as it looks now, without its place and scale, with as much beside it as `sides` says. Whoever takes it destroys it; nothing without a renderer. */
export function photograph(object: DisplayObject, sides = 0): Texture | undefined {
  const { width, height } = object;
  const picture = width >= 1 && height >= 1 ? screen.photograph?.(object[own].view, width + 2 * sides, height, -sides) : undefined;
  return picture && Texture.drawn(picture);
}
