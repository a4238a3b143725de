import type { DisplayObject } from './DisplayObject.ts';
import type { Stage } from './Stage.ts';
import {
  FingerEvent, TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_MOVE, TOUCH_OUT, TOUCH_TAP, risesBelow,
} from '../events.ts';
import { hitTest, isWithin } from './hits.ts';
import { type FingerTaker, own } from './own.ts';
import { onReset } from '../reset.ts';
import type { Point } from './space.ts';
import { aim, hasDragged, hasLifted, hasTapped } from './taps.ts';

// One finger's way: begin, moves, end, and a tap where it went down and up within one object. A
// scroller that the finger drags takes it over, and the others hear that the touch was broken off.

interface Finger {
  id: number;
  pressed: DisplayObject;
  from: Point;
  at: Point;
  taker?: FingerTaker;
  /** It presses what lies there, and doesn't tap it. */
  isStray: boolean;
  /** It has stopped something that flew, and taps nobody. */
  isHolding?: true;
  /** It goes to what could be seen then. */
  seenAt: number;
}

/** How far a finger moves before a scroller takes it. */
const DRAG = 10;

const fingers = new Map<number, Finger>();

export function fingerDown(stage: Stage, id: number, x: number, y: number) {
  if (fingers.has(id)) fingerBroken(id);
  if (fingers.size >= stage.maxTouches) return;
  const at = { x, y };
  const finger = { id, from: at, at, ...aim(stage, at) };
  fingers.set(id, finger);
  send(TOUCH_BEGIN, finger.pressed, finger);
}

export function fingerMoved(id: number, x: number, y: number) {
  const finger = fingers.get(id);
  if (!finger || (finger.at.x === x && finger.at.y === y)) return;
  finger.at = { x, y };
  if (!finger.taker) {
    const taker = findTaker(finger);
    if (!taker) {
      send(TOUCH_MOVE, finger.pressed, finger);
      return;
    }
    finger.taker = taker;
    hasDragged();
    send(TOUCH_CANCEL, finger.pressed, finger);
    taker.take(x, y);
    return;
  }
  finger.taker.follow(x, y);
}

export function fingerUp(stage: Stage, id: number) {
  const finger = fingers.get(id);
  if (!finger) return;
  fingers.delete(id);
  hasLifted();
  const { pressed, at, taker } = finger;
  if (taker) {
    taker.release();
    return;
  }
  const released = hitTest(stage, at.x, at.y, at, finger.seenAt) ?? stage;
  let both: DisplayObject = pressed;
  while (both !== stage && !(both.touchEnabled && isWithin(released, both))) both = both.parent ?? stage;
  send(TOUCH_END, released, finger);
  // who slides off a button may tap it still
  if (both !== pressed) send(finger.isStray ? TOUCH_CANCEL : TOUCH_OUT, pressed, finger, both);
  if (finger.isHolding || finger.isStray) return;
  hasTapped(both, at);
  send(TOUCH_TAP, both, finger);
}

/** What flew under the finger stands still now: a tap on it could only be meant for that. */
export function holdOnly(id: number) {
  const finger = fingers.get(id);
  if (!finger) return;
  finger.isHolding = true;
  hasDragged();
}

/** The host ends the touch: nobody was tapped. */
export function fingerBroken(id: number) {
  const finger = fingers.get(id);
  if (!finger) return;
  fingers.delete(id);
  if (finger.taker) finger.taker.release();
  else send(TOUCH_CANCEL, finger.pressed, finger);
}

/** An object with all inside it is about to leave the stage: its parent takes its place in touches. */
export function beforeLeaving(object: DisplayObject) {
  for (const finger of fingers.values()) {
    if (!isWithin(finger.pressed, object)) continue;
    const leaving: DisplayObject[] = [];
    for (let at = finger.pressed; at !== object; at = at.parent!) leaving.push(at);
    leaving.push(object);
    finger.pressed = object.parent!;
    if (finger.taker) continue;
    for (const pressed of leaving) send(TOUCH_CANCEL, pressed, finger, pressed.parent);
  }
}

/** The innermost scroller that can move along the drag, and follows no other finger. */
function findTaker({ pressed, from, at }: Finger) {
  const across = at.x - from.x;
  const down = at.y - from.y;
  if (Math.abs(across) <= DRAG && Math.abs(down) <= DRAG) return undefined;
  const busy = new Set([...fingers.values()].map(({ taker }) => taker));
  const far = (way: number) => (Math.abs(way) > DRAG ? way : 0);
  for (let object: DisplayObject | undefined = pressed; object; object = object.parent) {
    const { taker } = object[own];
    if (taker && !busy.has(taker) && taker.wants(far(across), far(down))) return taker;
  }
  return undefined;
}

/** Objects that have left the stage meanwhile hear nothing more of the touch. */
function send(type: string, target: DisplayObject, { id, at }: Finger, below?: DisplayObject) {
  if (!target.stage) return;
  const event = new FingerEvent(type, true);
  event.stageX = at.x;
  event.stageY = at.y;
  event.touchId = id;
  event[risesBelow] = below;
  target.dispatch(event);
}

onReset(() => fingers.clear());
