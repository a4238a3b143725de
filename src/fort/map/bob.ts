import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';

const WAY = 5;
const MS = 1000;

/** A bubble over a building moves gently up and down while something waits there. */
export function bob(bubble: DisplayObject, top: number, isWaiting: boolean): void {
  stopTweens(bubble);
  Object.assign(bubble, { visible: isWaiting, y: top });
  if (isWaiting) tween(bubble, { loop: true }).to({ y: top + WAY }, MS).to({ y: top }, MS);
}
