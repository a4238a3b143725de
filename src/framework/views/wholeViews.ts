import { photograph } from '../../engine/display/photograph.ts';
import { Bitmap } from '../../engine/display/Bitmap.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { now, offFrame, onFrame } from '../../engine/loop.ts';
import { LayerMgr } from './LayerMgr.ts';
import type { BaseUiView } from './BaseUiView.ts';

/** Who waits longer for pictures sees what there is: a page that comes late loses the first tap on it. */
const LONGEST_MS = 150;
/** Figures and rows ask for theirs a frame later than the view. */
const CALM_FRAMES = 2;

/** How many pictures each view has asked for that aren't there yet. */
const awaited = new WeakMap<BaseUiView, number>();
/** What ends the waiting of each view that isn't shown yet. */
const waiting = new WeakMap<BaseUiView, () => void>();

/** A view has asked for a picture. What it answers is called when that has come, or never will. */
export function awaitPicture(view: BaseUiView): () => void {
  awaited.set(view, (awaited.get(view) ?? 0) + 1);
  return () => void awaited.set(view, awaited.get(view)! - 1);
}

/**
 * A picture of what goes, up to the edges of a wide screen, stays right below a layer, as high as it lay there. Taps on it reach nothing:
 * below it lies what nobody sees yet. What this answers takes it away.
 */
export function keepPicture(of: DisplayObject, name: string | undefined, y = of.y): () => void {
  const texture = photograph(of, of.x);
  const layer = LayerMgr.getLayer(name);
  const picture = texture && Object.assign(new Bitmap(texture), { y, touchEnabled: true });
  if (picture) layer?.parent?.addChildAt(picture, layer.parent.getChildIndex(layer));
  return () => {
    picture?.removeSelf();
    texture?.destroy();
  };
}

/**
 * Nobody sees a view come together: it shows when its pictures are there, and then does what follows. Until
 * then the page before it stays, as a picture.
 */
export function showWhole(view: BaseUiView, before: BaseUiView | undefined, then: () => void): void {
  waiting.get(view)?.();
  if (!awaited.get(view)) {
    then();
    return;
  }
  const uncover = before && keepPicture(before, view.getDesc()?.layer);
  view.alpha = 0;
  const start = now();
  let calm = 0;
  const show = () => {
    offFrame(look, view);
    waiting.delete(view);
    view.alpha = 1;
    view.standsIn(0);
    uncover?.();
  };
  const look = () => {
    calm = awaited.get(view) ? 0 : calm + 1;
    if (view.stage && calm < CALM_FRAMES && now() - start < LONGEST_MS) return;
    show();
    if (view.stage) then();
  };
  waiting.set(view, show);
  onFrame(look, view);
}
