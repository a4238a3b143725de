import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';

const FAINT = 0.25;
const HALF_MS = 700;

/** An arrow that shows pulses, from the start; one that is hidden rests. */
export function pulse(arrow: DisplayObject, isShown = arrow.visible): void {
  stopTweens(arrow);
  if (!isShown) return;
  arrow.alpha = FAINT;
  tween(arrow, { loop: true }).to({ alpha: 1 }, HALF_MS).to({ alpha: FAINT }, HALF_MS);
}
