import { AlphaMask, type Container as View, Graphics, ViewContainer } from 'pixi.js';

/** Cuts a PixiJS object by another: by its form if it is drawn as one, else by its opaque pixels. */
export function cutBy(view: View, mask: View | undefined) {
  view.mask = null;
  if (!mask) return;
  if (isForm(mask)) view.mask = mask;
  else {
    // PixiJS would take pictures within a container for rectangles
    view.setMask({ mask: new AlphaMask({ mask }) as unknown as View, channel: 'alpha' });
  }
}

function isForm(view: View): boolean {
  if (view instanceof ViewContainer) return view instanceof Graphics;
  return view.children.length > 0 && view.children.every(isForm);
}
