import { stopTweens, tween } from '../engine/animation/tweens.ts';
import type { DisplayObject } from '../engine/display/DisplayObject.ts';

const TURN_MS = 500;

/** A hand that says "tap here": two rings that turn against each other, the hand, and its glow. */
interface Hint {
  rings: readonly [DisplayObject, DisplayObject];
  hand: DisplayObject;
  glow: DisplayObject;
}

export function pulseHint(hint: Hint): void {
  restHint(hint);
  const { rings, hand, glow } = hint;
  rings.forEach((ring, index) => {
    const way = index ? -1 : 1;
    const chain = tween(ring, { loop: true }).set({ scaleX: 1, scaleY: 1, rotation: 0 });
    for (const [scale, angle] of [[0.9, 90], [1, 180], [0.9, 270], [1, 360]]) {
      chain.to({ scaleX: scale, scaleY: scale, rotation: angle * way }, TURN_MS);
    }
  });
  tween(hand, { loop: true }).to({ scaleX: 0.9, scaleY: 0.9 }, TURN_MS).to({ scaleX: 1, scaleY: 1 }, TURN_MS);
  tween(glow, { loop: true }).set({ alpha: 0 }).to({ alpha: 0.5 }, TURN_MS).to({ alpha: 0 }, TURN_MS);
}

export function restHint({ rings, hand, glow }: Hint): void {
  for (const part of [...rings, hand, glow]) stopTweens(part);
}
