import type { DisplayObject } from './DisplayObject.ts';
import { own, screen } from './own.ts';
import { Texture } from './Texture.ts';

/** A picture of an object as it looks now, without its place and scale, with as much beside it as `sides` says. Whoever takes it destroys it; nothing without a renderer. */
export function photograph(object: DisplayObject, sides = 0): Texture | undefined {
  const { width, height } = object;
  const picture = width >= 1 && height >= 1 ? screen.photograph?.(object[own].view, width + 2 * sides, height, -sides) : undefined;
  return picture && Texture.drawn(picture);
}

/** A container out of focus, without what lies over it. Whoever takes it destroys it; nothing without a renderer. */
export function blurred(container: DisplayObject, over: readonly DisplayObject[]): Texture | undefined {
  const hidden = over.map((object) => object[own].view).filter(({ visible }) => visible);
  for (const view of hidden) view.visible = false;
  const picture = screen.blur?.(container[own].view, container.width, container.height);
  for (const view of hidden) view.visible = true;
  return picture && Texture.drawn(picture);
}
