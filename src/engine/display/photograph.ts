import type { DisplayObject } from './DisplayObject.ts';
import { own, screen } from './own.ts';
import { Texture } from './Texture.ts';

/** A picture of an object as it looks now, without its place and scale. Whoever takes it destroys it; nothing without a renderer. */
export function photograph(object: DisplayObject): Texture | undefined {
  const { width, height } = object;
  const picture = width >= 1 && height >= 1 ? screen.photograph?.(object[own].view, width, height) : undefined;
  return picture && Texture.drawn(picture);
}
