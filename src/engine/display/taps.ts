import type { DisplayObject } from './DisplayObject.ts';
import type { Stage } from './Stage.ts';
import { FingerEvent, TOUCH_TAP } from '../events.ts';
import { AIMED_MS, buttonOf, isWide, upFrom } from './hits.ts';
import { own } from './own.ts';
import { now } from '../loop.ts';
import { onReset } from '../reset.ts';
import type { Point } from './space.ts';

// Whether a tap is meant for what is there. Impatient fingers tap in rows, and things come, go and move below them: a tap belongs
// to what the player has seen there.

export interface LastTap {
  at: Point;
  time: number;
  /** When the row of taps at this place began, whatever they were for. */
  from: number;
  /** What the row of taps is for. */
  button: DisplayObject | undefined;
  /** Whether that covered most of the screen: what has left it has no size any more. */
  wasWide: boolean;
  /** The longest pause so far within the row of taps at this place. */
  pace: number;
  /** The row has begun here for what has just come: only its first taps were too soon. */
  isEarly: boolean;
  /** The row began with shots. */
  isShooting: boolean;
  /** It reached what was there. */
  wasHeard: boolean;
  /** So soon after one that has closed something, that both may have. */
  isNext: boolean;
  within: readonly DisplayObject[];
}

/** Nobody reacts in less to what they see: a tap that comes sooner was meant for what stood there before. */
export const REACTION_MS = 300;
/** Who pays in a row, at a pace that no double tap has, expects the next price: a short look is enough. */
const STEADY = { apart: 280, look: 150 };
/** Taps that follow each other so soon are a row. */
export const ROW_MS = 600;
/** Who taps fast through celebrations and stories doesn't look before each tap: they go on for so long when something else is there. */
const SKIPS_MS = 1200;
/** Who shoots as fast as they can, longer still: a result comes when they least expect it. */
const SHOOTS_MS = 2200;
/** But who waits so many times longer than between those taps has looked, and means what they tap. */
const LONGER = 1.2;
/** Who closes one window after the other taps so far apart at most, and once too often. */
const CLOSES_MS = 1600;
/** Distance within which taps are at the same place. */
const NEAR = 40;

let lastLifted = -Infinity;
let last: LastTap | undefined;
/** In the place of the last tap since a finger has moved something: each drag has its own. */
let dragged: readonly DisplayObject[] = [];
/** When something was last taken from what the player owns. */
let paidAt = -Infinity;
/** When something last came by itself. */
let unaskedAt = -Infinity;
/** When windows last lay over everything else, without a pause in which it could be seen. */
let covered = { from: -Infinity, until: -Infinity };

/** The last tap, unless a finger has moved something since. */
export const lastTap = () => last;

/** How long ago a finger left the screen, in milliseconds. */
export const sinceTap = () => now() - lastLifted;

/** What the last tap that was heard was for, and all that held it then, unless the finger has moved something since. */
export const lastTapped = (): readonly DisplayObject[] => last?.within ?? dragged;

/** Whether the last tap was on a tab, or on what lies in it. */
export const hasTurnedPage = (): boolean => lastTapped().some((object) => object[own].isTab);

/** Whether the last tap was a shot, or the like: it asks for nothing. */
export const hasShot = (): boolean => lastTapped().some((object) => object[own].isShot);

/** When the row of taps began that the last one belongs to, whatever they were for. */
export const rowBegan = (): number => last?.from ?? now();

/** A finger has left the screen. */
export function hasLifted() {
  lastLifted = now();
}

/** A finger moves something: the row of taps has ended. */
export function hasDragged() {
  last = undefined;
  dragged = [];
}

/** A tap was for the object, or came to it too soon: the next ones are held against it. */
export function hasTapped(object: DisplayObject, at: Point, isStray: boolean, stage: Stage) {
  const button = buttonOf(object);
  // what only passes under a row of taps, such as a balloon over the battle, doesn't end it
  const goesOn = last !== undefined && isNear(at, last);
  const isEarly = isStray && (!goesOn || last!.isEarly);
  const { button: meant, wasWide } = isStray && !isEarly ? last! : { button, wasWide: isWide(button, stage) };
  const pace = paceAt(at);
  const isShooting = meant?.[own].isShot === true || (pace > 0 && last!.isShooting) || (isStray && shootsOn(button, stage));
  const from = isInRow(at) ? last!.from : now();
  // a fast row that has closed something by an X, or one window after the other, goes on closing, however often
  const goesOnClosing = isStray && hasClosed(last) && (last.isNext || last.button[own].isExit) && isInRow(at);
  const isNext = hasClosed(last) && now() - last.time <= CLOSES_MS && (!isStray || last.isNext);
  if (button && !isStray) Object.assign(button[own], { heard: now(), heardAs: button[own].words });
  const isSeenAnew = isStray && !isEarly && button && !button[own].paysInRows && !isWide(button, stage) && !isNextExit(button);
  last = {
    at, time: now(), from, button: meant, wasWide, pace, isEarly, isShooting, wasHeard: !isStray || goesOnClosing, isNext,
    within: isStray ? lastTapped() : upFrom(object),
  };
  if (isSeenAnew) renew(button);
}

/** Whether a tap there goes on with the last row. */
export const isInRow = (at: Point) => last !== undefined && isNear(at, last) && now() - last.time < ROW_MS;

const paceAt = (at: Point) => (isInRow(at) ? Math.max(last!.pace, now() - last!.time) : 0);

export const isNear = ({ x, y }: Point, { at }: LastTap) => Math.hypot(x - at.x, y - at.y) <= NEAR;

/** Who steers or shoots with two thumbs goes on with the other one, also when a result has come over everything. */
const shootsOn = (button: DisplayObject | undefined, stage: Stage) =>
  last !== undefined && last.isShooting && now() - last.time < ROW_MS && isWide(button, stage);

/** The last tap is meant for what is seen below: it gets it, and a row of taps goes on there. */
export function handOn(object: DisplayObject, { x, y } = object.toStage(object.width / 2, object.height / 2)) {
  object.dispatch(Object.assign(new FingerEvent(TOUCH_TAP, true), { stageX: x, stageY: y }));
  if (last) Object.assign(last, { button: buttonOf(object), within: upFrom(object) });
}

/** The button stands for something else from now on, or has brought what the player should see first. */
export function renew(button: DisplayObject) {
  button[own].renewed = now();
}

/** It was pushed to another place: who was about to tap what stood there hasn't chosen it. */
export function wasPushed(button: DisplayObject) {
  button[own].pushed = now();
}

/** Nobody has tapped for it to come: until players have seen it, their taps go to what lies below. */
export function comesUnasked(object: DisplayObject) {
  object[own].isUnasked = true;
  unaskedAt = now();
}

/** A window is about to leave: what was pushed about below it is seen only now, and the finger may be on its way to where it stood. */
export function uncovers(cover: DisplayObject) {
  const { since } = cover[own];
  covered = { from: since - covered.until < REACTION_MS ? Math.min(since, covered.from) : since, until: now() };
}

/** Something was taken from what the player owns: the row of taps that has paid for something pays for nothing more. */
export function hasPaid() {
  paidAt = now();
}

/** The row of taps has closed something, and has come to an X. */
const isNextExit = (button: DisplayObject | undefined) =>
  button?.[own].isExit === true && last?.button !== undefined && (last.button[own].isExit || !last.button.stage);

/** Whether a tap has taken off what it was for, such as the X of a window. */
const hasClosed = (tap: LastTap | undefined): tap is LastTap & { button: DisplayObject } =>
  tap?.button !== undefined && tap.wasHeard && !tap.button.stage;

/** The last window has just closed, and the tap was for one more. Who has closed only one, and looked, means what they tap. */
function closesOn(button: DisplayObject | undefined, last: LastTap) {
  if (!hasClosed(last) || now() - last.time > (last.isNext ? CLOSES_MS : ROW_MS)) return false;
  if (last.button[own].isExit && now() - last.time < ROW_MS) return button?.[own].isExit === false;
  for (let at = button; at; at = at.parent) if (at[own].isBelowExits) return true;
  return false;
}

/** The next window, often the same one, has come by itself where the last one was tapped away: who taps on there means that, and nothing below it. */
const closesNext = ({ button, time, wasHeard }: LastTap) =>
  wasHeard && latest(button, 'since') >= time && unaskedAt > time && now() - unaskedAt < AIMED_MS && now() - time <= CLOSES_MS;

/** The last tap has closed what lay over gifts, and the row hasn't begun with them. */
const isJustUncovered = (button: DisplayObject) => !button[own].isShot && hasClosed(last) && button[own].heard < last.from;

/** The last tap has asked for something and closed its window: on a slow line whoever taps on there still means that, and buys nothing else. */
const stillAsks = (button: DisplayObject | undefined, { button: asking, time }: LastTap, stage: Stage) =>
  asking !== undefined && !asking.stage && asking[own].isAsking && now() - time < SKIPS_MS
  && button !== undefined && !button[own].isExit && !button[own].goesOnInRows && !isWide(button, stage);

/** Whether what is under the finger has come there, or changed, too short a time ago for a tap to be meant for it. */
export function isUnseen(hit: DisplayObject, at: Point, stage: Stage): boolean {
  const button = buttonOf(hit);
  if (button?.[own].isOpen && !isJustUncovered(button)) return false;
  if (button && isInRow(at) && !isWide(button, stage) && (hasPaidInRow(button) || wasRewordedInRow(button))) return true;
  const seenAt = [renewalSeenAt(button), pushSeenAt(button)];
  if (last && isNear(at, last)) {
    if (closesOn(button, last) || closesNext(last) || stillAsks(button, last, stage)) return true;
    // the same button, in a window that has opened anew
    seenAt.push(latest(button?.parent, 'renewed') + REACTION_MS, ...rowSeesAt(button, last, isWide(button, stage)));
  } else if (shootsOn(button, stage)) {
    seenAt.push(latest(button, 'since') + SHOOTS_MS);
  }
  return now() < Math.max(...seenAt);
}

/** When players who go on tapping at the same place have seen what is there now. */
function rowSeesAt(button: DisplayObject | undefined, last: LastTap, leadsOn: boolean): number[] {
  const { time } = last;
  const pause = now() - time;
  const changed = Math.max(latest(button, 'since'), latest(last.button, 'since'));
  const skipped = changed + (last.isShooting && pause < last.pace * LONGER ? SHOOTS_MS : SKIPS_MS);
  const seenAt = [];
  if (button !== last.button) {
    seenAt.push(changed + REACTION_MS);
    // each tap that comes too soon counts anew, but keeps nobody from what only closes, leads on or gives
    if (!isNextExit(button)) seenAt.push(leadsOn || button?.[own].goesOnInRows ? Math.min(time + REACTION_MS, skipped) : time + REACTION_MS);
  }
  if (pause < pauseToLook(last, leadsOn)) seenAt.push(skipped);
  if (hasTakenPlaceOf(button, last.button)) seenAt.push(time + ROW_MS);
  return seenAt;
}

/** After a shorter pause players go on with their row of taps, and haven't looked at what has come below it. */
function pauseToLook({ isShooting, wasWide, pace }: LastTap, leadsOn: boolean): number {
  // who stops shooting looks for the result, and not for a button that lies there by chance
  if (isShooting) return leadsOn ? pace * LONGER : SKIPS_MS;
  if (leadsOn === wasWide) return 0;
  // what the row has brought can be read before it is closed; what it has closed goes on being tapped away at its pace
  return leadsOn ? ROW_MS : pace * LONGER;
}

/** When players have seen what the button has brought last, or stands for now. */
function renewalSeenAt(button: DisplayObject | undefined): number {
  const { renewed = -Infinity, paysInRows: isRow } = button?.[own] ?? {};
  const seenAt = renewed + REACTION_MS;
  return isRow && button === last?.button ? Math.min(seenAt, Math.max(last!.time + STEADY.apart, renewed + STEADY.look)) : seenAt;
}

function pushSeenAt(button: DisplayObject | undefined): number {
  const { pushed = -Infinity } = button?.[own] ?? {};
  const wasCovered = pushed >= covered.from && pushed <= covered.until;
  return (wasCovered ? covered.until + AIMED_MS : pushed) + REACTION_MS;
}

/** Whatever has come and gone over it since: the row goes on, and would pay again. */
const hasPaidInRow = (button: DisplayObject) => {
  const { heard, paysInRows } = button[own];
  return !paysInRows && heard >= last!.from && paidAt >= heard;
};

/**
 * It leads on now where it gave something before, for instance: whoever goes on tapping hasn't read that. What has changed below
 * a window is seen when that has gone. What it said when its window was last open doesn't count.
 */
function wasRewordedInRow(button: DisplayObject): boolean {
  const { goesOnInRows: isStep, heard, heardAs, words, reworded } = button[own];
  // it has thanked for a moment, and asks the same again for the next one
  if (heard >= last!.from && words === heardAs) return false;
  const wasCovered = reworded > covered.from - REACTION_MS && reworded <= covered.until;
  const wasKnown = heard >= last!.from || latest(button, 'since') < last!.from;
  return !isStep && wasKnown && (wasCovered ? covered.until : reworded) >= last!.from;
}

/** It has moved up to where its neighbour was, and often does the opposite: who taps on in a row still means the other one. */
const hasTakenPlaceOf = (button: DisplayObject | undefined, last: DisplayObject | undefined) =>
  button !== last && button !== undefined && button.parent === last?.parent && !last?.visible;

/** When the object, or what holds it, has come last, or gone; or has begun to stand for something else. */
export function latest(object: DisplayObject | undefined, change: 'since' | 'renewed') {
  let time = -Infinity;
  for (let at = object; at; at = at.parent) time = Math.max(time, at[own][change]);
  return time;
}

onReset(() => {
  lastLifted = paidAt = unaskedAt = -Infinity;
  last = undefined;
  covered = { from: -Infinity, until: -Infinity };
});
