import type { DisplayObject } from './DisplayObject.ts';
import type { Stage } from './Stage.ts';
import type { FingerEvent } from '../events.ts';
import { buttonOf, hitTest, isWithin } from './hits.ts';
import { own } from './own.ts';
import { now } from '../loop.ts';
import { fromStage, type Point } from './space.ts';
import { isInRow, isNear, isUnseen, lastTap, latest, ROW_MS } from './taps.ts';

// What a finger is on its way to: what lies there, or a bar or a list of gifts below it, where the last tap has just opened a window.

/** What a finger that comes down there is for, and the bar that it taps along. A stray one can't have been meant for what is there. */
export function aim(stage: Stage, at: Point) {
  const top = hitTest(stage, at.x, at.y) ?? stage;
  const bar = barBelow(top, at) ?? (isInRow(at) ? giftsBelow(top, at) : undefined);
  const pressed = (bar && hitBar(bar, at)) ?? top;
  return { pressed, bar, isStray: isUnseen(pressed, at, stage) };
}

/** Whether the last tap has opened a window too short a time ago for the next one, which follows fast and elsewhere. */
function hasJustOpened(hit: DisplayObject, at: Point) {
  const last = lastTap();
  if (!last || isNear(at, last) || now() - last.time >= ROW_MS) return false;
  for (let object: DisplayObject | undefined = hit; object; object = object.parent) {
    const window = object[own].belongsTo ?? object;
    const { opened, unseenFor, isPopUp } = window[own];
    if (opened >= last.time && now() - opened < unseenFor) return !(isPopUp && isWithin(buttonOf(hit) ?? window.stage!, window));
  }
  return false;
}

/** The bar with the last tap's button, if the finger was on its way to another one of it. */
function barBelow(hit: DisplayObject, at: Point) {
  if (!hasJustOpened(hit, at)) return undefined;
  const bar = lastTap()?.within.find((object) => object[own].bar)?.[own].bar;
  return bar && hitBar(bar, at) && bar;
}

/** The list that the last row of taps takes gifts from, if the next one has come under the finger, and only what the last one has brought lies over it. */
function giftsBelow(hit: DisplayObject, at: Point) {
  const last = lastTap();
  const button = buttonOf(hit);
  const window = button?.[own].belongsTo ?? button;
  if (!last || !window?.[own].letsGiftsThrough || latest(window, 'since') < last.from) return undefined;
  // the row itself may have left
  const row = last.within.findIndex((object) => object[own].isRow);
  const list = row < 0 ? undefined : last.within[row + 1];
  const gift = hitTest(window.stage!, at.x, at.y, at, window);
  return list && gift && isWithin(gift, list) && buttonOf(gift)?.[own].givesInRows ? list : undefined;
}

/** What a tap there is for within the bar, whatever lies over it. */
export function hitBar(bar: DisplayObject, at: Point) {
  const { x, y } = bar.parent ? fromStage(bar.parent, at.x, at.y) : at;
  const hit = bar.stage && hitTest(bar, x, y, at);
  return buttonOf(hit) && hit;
}

/** Whether a tap where the finger was would still be for the object, however long ago that was. */
export function isHit(object: DisplayObject, { stageX, stageY }: FingerEvent) {
  const at = { x: stageX, y: stageY };
  const top = object.stage && hitTest(object.stage, stageX, stageY);
  const gifts = top && giftsBelow(top, at);
  const hit = gifts ? hitBar(gifts, at) : top;
  return Boolean(hit && isWithin(hit, object));
}
