import type { Container } from './Container.ts';
import type { DisplayObject } from './DisplayObject.ts';
import { type FingerEvent, TOUCH_TAP } from '../events.ts';
import { covers, own } from './own.ts';
import { fromParent, fromStage, type Point } from './space.ts';

// What lies where on the screen, for fingers and for whatever looks for it.

/**
 * The object that a touch is for: the topmost that takes touches. The point is in the space of the
 * object's parent. Windows that have come since `seenAt` are looked through.
 */
export function hitTest(object: DisplayObject, x: number, y: number, onStage = { x, y }, seenAt = Infinity): DisplayObject | undefined {
  const { mask, cuts, arranger, children, clipped, came } = object[own];
  // what cuts others is not drawn itself
  if (!object.visible || cuts.length || came > seenAt) return undefined;
  if (mask && !isDrawnAt(mask, fromStage(mask, onStage.x, onStage.y))) return undefined;
  const at = fromParent(object, x, y);
  const inBox = object[covers](at.x, at.y);
  if (clipped && !inBox) return undefined;
  if (!arranger) return object.touchEnabled && inBox ? object : undefined;

  const { touchChildren, hollow } = object as Container;
  let isLookedThrough = false;
  for (let i = children.length - 1; touchChildren && i >= 0; i--) {
    const child = children[i];
    const found = hitTest(child, at.x, at.y, onStage, seenAt);
    if (found) return found;
    if (child[own].came > seenAt) isLookedThrough = true;
    // what lay below its shade is still out of reach, though that has gone to the newer window
    else if (isLookedThrough && child[own].hasShade) return child;
  }
  const isHit = (inBox && !hollow) || (!touchChildren && isDrawnAt(object, at));
  return object.touchEnabled && isHit ? object : undefined;
}

/** Whether a list has scrolled an object's middle out of its frame: no finger reaches it there. */
export function isCutOff(object: DisplayObject): boolean {
  let middle: Point | undefined;
  for (let at = object.parent; at; at = at.parent) {
    const { mask, clipped } = at[own];
    if (!mask && !clipped) continue;
    middle ??= object.toStage(object.width / 2, object.height / 2);
    if (clipped) {
      const inside = fromStage(at, middle.x, middle.y);
      if (!at[covers](inside.x, inside.y)) return true;
    }
    if (mask && !isDrawnAt(mask, fromStage(mask, middle.x, middle.y))) return true;
  }
  return false;
}

/** Whether a leaf within the object covers the point, which is in the object's own space. */
export function isDrawnAt(object: DisplayObject, { x, y }: Point): boolean {
  const { mask, arranger, children, clipped } = object[own];
  const onStage = mask && object.toStage(x, y);
  if (onStage && !isDrawnAt(mask, fromStage(mask, onStage.x, onStage.y))) return false;
  if (!arranger) return object[covers](x, y);
  if (clipped && !object[covers](x, y)) return false;
  // what cuts others is not drawn itself
  return children.some((child) => child.visible && !child[own].cuts.length && isDrawnAt(child, fromParent(child, x, y)));
}

/** Whether a finger is on the object, whatever covers it, or so near beside it. */
export function isUnderFinger(object: DisplayObject, { stageX, stageY }: FingerEvent, reach = 0): boolean {
  const { x, y } = fromStage(object, stageX, stageY);
  return x >= -reach && x < object.width + reach && y >= -reach && y < object.height + reach;
}

export function isWithin(object: DisplayObject, container: DisplayObject): boolean {
  for (let at: DisplayObject | undefined = object; at; at = at.parent) if (at === container) return true;
  return false;
}

/** Who hears of a tap on the object first. */
export function buttonOf(object: DisplayObject | undefined): DisplayObject | undefined {
  for (let at = object; at; at = at.parent) if (at.has(TOUCH_TAP) || at[own].isRow || at.taps !== 'once') return at;
  return undefined;
}

/** The object and all that holds it, innermost first. */
export function upFrom(object: DisplayObject | undefined) {
  const way = [];
  for (let at: DisplayObject | undefined = object; at; at = at.parent) way.push(at);
  return way;
}

/** Most of the screen takes the tap, such as a celebration that closes at a tap anywhere. */
export const isWide = (button: DisplayObject | undefined, stage = button?.stage) =>
  button !== undefined && stage !== undefined && button.width * button.height > (stage.width * stage.height) / 2;
