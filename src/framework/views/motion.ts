import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { restsAt } from '../../engine/animation/restingScale.ts';
import { Bitmap } from '../../engine/display/Bitmap.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { photograph } from '../../engine/display/photograph.ts';
import { singleton } from '../singleton.ts';
import type { BaseUiView } from './BaseUiView.ts';
import { StageUtils } from './StageUtils.ts';

/** How things come and go, the same in every window. None of it keeps a tap from arriving. */
const POP = { from: 0.86, openMs: 220, closeMs: 140 };
const AWARD = { from: 0.6, apartMs: 60, growMs: 220 };
export const REVEAL = { darkMs: 300, flashMs: 90, figureFrom: 1.25, figureMs: 420, starsApartMs: 110 };
const BREATH = { share: 1.01, ms: 2400 };
const RAYS_ROUND_MS = 60_000;

/** By view: what grows it. Its own movements are left alone. */
const growing = new WeakMap<BaseUiView, { scale: number }>();

/** A pop-up grows into its place about its middle. */
export function popIn(view: BaseUiView) {
  settle(view);
  const { x: left, y: top } = view;
  const growth = { scale: POP.from };
  growing.set(view, growth);
  restsAt(view, 1);
  const show = () => {
    const { scale } = growth;
    const margin = (1 - scale) / 2;
    Object.assign(view, { scaleX: scale, scaleY: scale, x: left + view.width * margin, y: top + view.height * margin });
  };
  show();
  tween(growth, { onStep: show }).to({ scale: 1 }, POP.openMs, ease.backOut).call(() => {
    growing.delete(view);
    restsAt(view, undefined);
  });
}

/** The view goes at once; a picture of it shrinks away. */
export function popOut(view: BaseUiView) {
  settle(view);
  const texture = photograph(view, view.x);
  if (!texture) return;
  const { width, height } = texture;
  const picture = Object.assign(new Bitmap(texture), {
    anchorOffsetX: width / 2, anchorOffsetY: height / 2, x: width / 2, y: view.y + height / 2,
  });
  // apart from what a change of scene photographs, or it would stay there behind itself
  singleton(StageUtils).getStage().addChild(picture);
  tween(picture).to({ scaleX: POP.from, scaleY: POP.from, alpha: 0 }, POP.closeMs, ease.sineIn).call(() => {
    picture.removeSelf();
    texture.destroy();
  });
}

/** Ends the growing where it was going. */
function settle(view: BaseUiView) {
  const growth = growing.get(view);
  if (!growth) return;
  stopTweens(growth);
  growing.delete(view);
  restsAt(view, undefined);
  const { scaleX, scaleY, width, height, x, y } = view;
  Object.assign(view, { scaleX: 1, scaleY: 1, x: x - (width * (1 - scaleX)) / 2, y: y - (height * (1 - scaleY)) / 2 });
}

/** Awards appear one after the other, then what follows them, such as the button. Their anchors should be their middles. */
export function showAwards(awards: readonly DisplayObject[], ...then: DisplayObject[]) {
  [...awards, ...then].forEach((part, index) => {
    stopTweens(part);
    Object.assign(part, { visible: false, scaleX: AWARD.from, scaleY: AWARD.from });
    tween(part).wait(index * AWARD.apartMs).set({ visible: true }).to({ scaleX: 1, scaleY: 1 }, AWARD.growMs, ease.backOut);
  });
}

/** A new figure: the dark, a flash, the figure about its anchor, then its stars. */
export function reveal(dark: DisplayObject, flash: DisplayObject, figure: DisplayObject, stars: readonly DisplayObject[]) {
  const { darkMs, flashMs, figureFrom, figureMs, starsApartMs } = REVEAL;
  for (const part of [dark, flash, figure, ...stars]) stopTweens(part);
  const { scaleX, scaleY } = figure;
  dark.alpha = flash.alpha = 0;
  figure.visible = false;
  tween(dark).to({ alpha: 1 }, darkMs);
  tween(flash).wait(darkMs).set({ alpha: 1 }).to({ alpha: 0 }, flashMs);
  tween(figure).wait(darkMs).set({ visible: true, scaleX: scaleX * figureFrom, scaleY: scaleY * figureFrom })
    .to({ scaleX, scaleY }, figureMs, ease.cubicOut);
  stars.forEach((star, index) => {
    star.visible = false;
    tween(star).wait(darkMs + figureMs + index * starsApartMs).set({ visible: true, scaleX: 2, scaleY: 2 })
      .to({ scaleX: 1, scaleY: 1 }, starsApartMs, ease.cubicOut);
  });
}

/** Rays turn slowly about their anchor, and take no taps. `stopTweens` ends it. */
export function turnRays(rays: DisplayObject) {
  Object.assign(rays, { touchEnabled: false, touchChildren: false });
  tween(rays, { loop: true }).to({ rotation: rays.rotation + 360 }, RAYS_ROUND_MS);
}

/** A figure that waits breathes, from its anchor up. `stopTweens` ends it. */
export function breathe(figure: DisplayObject) {
  const { scaleX, scaleY } = figure;
  tween(figure, { loop: true }).to({ scaleY: scaleY * BREATH.share, scaleX }, BREATH.ms / 2, ease.sineOut)
    .to({ scaleY }, BREATH.ms / 2, ease.sineIn);
}
