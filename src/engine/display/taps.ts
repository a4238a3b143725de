import type { DisplayObject } from './DisplayObject.ts';
import type { Stage } from './Stage.ts';
import { FingerEvent, TOUCH_TAP } from '../events.ts';
import { buttonOf, hitTest, isDrawnAt, isWide, upFrom } from './hits.ts';
import { own } from './own.ts';
import { now } from '../loop.ts';
import { onReset } from '../reset.ts';
import { fromParent, type Point } from './space.ts';

// Which taps count. Two rules, for whatever lies under the finger:
//
// 1. Seen. Nobody reacts in less than 0.3 s: what has come, moved, changed or been uncovered since takes no tap. Whoever taps on
//    at one place goes on with the same button, and from closing and claiming to the next such thing. Whatever else has come there takes
//    none for a second, be it the window that the last tap has opened or what was only uncovered.
// 2. A fast row does one thing. Taps at one place that follow each other in less than 0.4 s are a row, which is for what its first
//    tap was for. Which of the others count, the button says by `taps`.
//
// The third, that a button is busy until the reply to its tap is there, is `Click`'s. A tap that doesn't count begins nothing anew.

/**
 * Which taps of a fast row count on a button, apart from its first one.
 *
 *   once    none. That is every button that says nothing
 *   aside   none, nor slower ones of who taps on there: it leads away from what they have begun at that place, such as a fight
 *   tab     none, but the next tab gets its tap also when the last one has just opened a window over it
 *   step    each, in a row of steps, or as one goes on after closing what they have won, or a second after closing something else: further
 *           levels, at the price that has come by then
 *   bigStep the same, but one after the other: what takes something scarce
 *   claim   each, in a row of claims and exits: one gift after the other, also below the window that shows them
 *   exit    each, in such a row, too, but no two windows in less than 0.3 s; of other rows those that come when it has been there for
 *           a second. It only closes or leads on
 *   shot    each, of any row, and from the first moment on: it costs nothing
 */
export type Taps = 'once' | 'aside' | 'tab' | 'step' | 'bigStep' | 'claim' | 'exit' | 'shot';

export const REACTION_MS = 300;
export const ROW_MS = 400;
/** Whoever taps on has read by then what lies under the finger. So long after a tap nobody taps on, and what comes has come by itself. */
export const READ_MS = 1000;
/** Distance within which taps are at the same place, whatever lies there. */
const NEAR = 40;

interface Place {
  at: Point;
  button: DisplayObject | undefined;
}

interface Row extends Place {
  from: number;
  /** When its last tap began. */
  time: number;
  /** What it is for, as soon as one of its taps has counted. */
  taps?: Taps;
  /** Its first one was for nothing that is seen there. */
  isBlind?: boolean;
}

interface Tap extends Place {
  /** What was tapped, and all that held it then. */
  way: readonly DisplayObject[];
  taps: Taps;
  time: number;
  /** The one before was there, too. */
  isAgain: boolean;
  /** And it was no second ago. */
  isSteady: boolean;
}

const noTap = (): Tap => ({ way: [], button: undefined, taps: 'once', at: { x: 0, y: 0 }, time: -Infinity, isAgain: false, isSteady: false });

let row: Row | undefined;
/** The last finger has left the screen less than a second before this one came. */
let isQuick = false;
/** Or what it has asked for is there since then. */
let tapsOn = false;
/** The last tap that counted. */
let last = noTap();
/** What players have used at one place without a pause of a second, and when. */
const usedThere = new Map<DisplayObject, number>();
/** A gift that was claimed just before the last tap, which was on a tab: players go on claiming there. */
let claimed: Place | undefined;
/** The last one on a button that closed and claimed nothing: what came after it may have been closed since. */
let used = noTap();
/** Where players have tapped for want of an answer, and until when nothing takes their taps there. */
let vain: Place & { until: number } = { ...noTap(), until: -Infinity };
/** Windows that have left their layer. */
let gone: { window: DisplayObject; coversAll: boolean; left: number }[] = [];
/** What was there then has been looked at. */
let lookedAt = -Infinity;
let lastLifted = -Infinity;
/** When the server's answer to a tap was there. */
let answeredAt = -Infinity;
/** When a tab was last tapped. */
let turnedAt = -Infinity;

/** What a finger that comes down there is for, below windows that have come since `seenAt`. A stray one taps nothing. */
export function aim(stage: Stage, at: Point) {
  const time = now();
  isQuick = time - lastLifted < READ_MS;
  tapsOn = isQuick || time - answeredAt < READ_MS;
  const above = hitTest(stage, at.x, at.y);
  const button = buttonOf(above);
  if (!row || !isThere(row, button, at) || time - row.time >= ROW_MS) row = { at, button, from: time, time };
  row.time = time;
  const seenAt = giftAt(stage, at) ? row.from : unseenSince(stage, at, above);
  const pressed = hitTest(stage, at.x, at.y, at, seenAt) ?? stage;
  return { pressed, seenAt, isStray: !counts(buttonOf(pressed), at, row) };
}

/**
 * Since when a window has come that this finger, on its way to what lies below, isn't for: because it has come by itself or late, or
 * because the finger goes along a bar of tabs or down a list of gifts. What comes over the button that was tapped last, however late,
 * is its answer; a shot has none, nor has an X for whoever goes on elsewhere. A finger on a button of the window may be for that: it is for
 * nothing below.
 */
function unseenSince(stage: Stage, at: Point, above: DisplayObject | undefined): number {
  const seen = lastSeen();
  const button = buttonOf(hitTest(stage, at.x, at.y, at, seen));
  if (goesAlong(button)) return seen;
  const its = buttonOf(above);
  if ((button && button === used.button) || (its && its !== button && !isWide(its))) return Infinity;
  if (above?.[own].shade === 'bright') return seen;
  const isAnswered = last.taps !== 'shot' && (last.taps !== 'exit' || isNear(at, last.at));
  return isAnswered ? Math.max(seen, lastLifted + ROW_MS) : seen;
}

/** Along tabs and gifts players go by heart: whatever the last one has opened or closed, the next one lies where it always does, and costs nothing. */
const goesAlong = (button: DisplayObject | undefined) =>
  (isIn(upFrom(button), 'tab') || isIn(upFrom(button), 'claim')) && (isIn(last.way, 'tab') || last.taps === 'claim');
const isIn = (way: readonly DisplayObject[], taps: Taps) => way.some((object) => object.taps === taps);

/** A row of claims takes the next gift, though the window of the last one may lie over it. */
function giftAt(stage: Stage, at: Point): boolean {
  return row?.taps === 'claim' && buttonOf(hitTest(stage, at.x, at.y, at, row.from))?.taps === 'claim';
}

function counts(button: DisplayObject | undefined, at: Point, row: Row): boolean {
  // who has missed a button taps again
  if (!button) return true;
  const { taps } = button;
  if (taps !== 'shot' && !isSeen(button, taps, at, row.time)) {
    row.isBlind = true;
    return false;
  }
  if (taps === 'aside' && isQuick && button !== last.button && isThere(last, button, at)) return false;
  // nor is the second tap of a double tap for it then. Whoever goes on means it
  if (taps === 'once' && !row.taps && row.isBlind && row.time - row.from < ROW_MS) return false;
  // whoever shoots at one enemy after the other taps nothing away that comes between them
  if (taps === 'exit' && last.taps === 'shot' && sinceTap() < ROW_MS) row.taps ??= last.taps;
  const isFirst = !row.taps;
  row.taps ??= taps;
  if (isFirst || taps === 'shot' || (taps === 'exit' && row.time - latest(button) >= READ_MS)) return true;
  return isStep(taps) ? isStep(row.taps) || isUsed(button) || row.time - last.time >= READ_MS : isEnd(taps) && isEnd(row.taps);
}

function isSeen(button: DisplayObject | undefined, taps: Taps, at: Point, time: number): boolean {
  if (time < vain.until && isThere(vain, button, at)) return false;
  if ((taps === 'once' || taps === 'aside') && upFrom(button).some(({ [own]: { isUnasked, came } }) => isUnasked && came > lookedAt && time - came < READ_MS)) return false;
  const isHere = tapsOn && (isThere(last, button, at) || (claimed !== undefined && isThere(claimed, button, at)));
  if (tapsOn && goesAlong(button) && (!isThere(last, button, at) || (taps === 'claim' && last.taps === 'claim'))) return true;
  const hasClosed = tapsOn && isEnd(last.taps);
  // whoever taps a window away where no button of it is means the tab there: it costs nothing
  const isTurning = isIn(upFrom(button), 'tab') && hasClosed && isWide(last.button, last.way.at(-1) as Stage);
  const goesOn = isHere && (isUsed(button) || isTurning || (isEnd(taps) && ((hasClosed && !isBeside(button)) || isWindow(button))));
  // a window has closed with what it has sold, and a tap on what lay below has opened it again for that: nobody goes on with it unawares
  const usedAt = isHere && taps === 'once' && button !== used.button ? usedThere.get(button!) : undefined;
  if (usedAt !== undefined && latest(button, 'renewed') > usedAt) return false;
  const changed = latest(button);
  const left = uncovered(button, at, isHere);
  const isFor = (ms: number, since: number) => since <= lookedAt || time - since >= ms;
  // what the tap itself has closed was gone for the player with it; what leaves later does so by itself
  const hasLeft = hasClosed && left - last.time < REACTION_MS ? Math.min(left, last.time) : left;
  if (!isHere || goesOn) return isFor(REACTION_MS, Math.max(changed, hasLeft));
  // whoever has closed two things there may tap once too often, also where the second one has hidden nothing
  const cameSince = Math.max(left, changed >= last.time ? changed : -Infinity, last.isSteady && hasClosed ? last.time : -Infinity);
  return isFor(REACTION_MS, changed) && isFor(READ_MS, cameSince);
}

/** Players go on with it: it stands for the same, though its window may have left and come again for what it has led to. */
const isUsed = (button: DisplayObject | undefined) => button !== undefined && button === used.button && latest(button, 'renewed') <= used.time;

/** Where a button has closed a window, players don't mean to tap beside the next one. */
const isBeside = (button: DisplayObject | undefined) => button?.[own].shade !== undefined && last.button?.[own].shade === undefined;

/** It takes taps anywhere, which only lead on: no shade, and no X. */
const isWindow = (button: DisplayObject | undefined) => isWide(button) && !button![own].shade;

const isEnd = (taps: Taps) => taps === 'exit' || taps === 'claim';
export const isStep = (taps: Taps) => taps === 'step' || taps === 'bigStep';

/** What has come later hasn't been seen yet. */
const lastSeen = () => Math.max(now() - REACTION_MS, lookedAt);

/** When the object, or what holds it, has last come, moved or changed; or only the latter two; or when its window has come to the front. */
function latest(object: DisplayObject | undefined, what: 'since' | 'renewed' | 'came' = 'since') {
  let time = -Infinity;
  for (let at = object; at; at = at.parent) time = Math.max(time, at[own][what]);
  return time;
}

/**
 * When the last window that lay over the button there has left: one that came later than its own. For whoever taps on, that is also one
 * that took the last tap without hiding anything there.
 */
function uncovered(button: DisplayObject | undefined, { x, y }: Point, isHere: boolean) {
  const isOver = (window: DisplayObject) => (isHere ? hitTest(window, x, y) !== undefined : isDrawnAt(window, fromParent(window, x, y)));
  return Math.max(-Infinity, ...gone.map(({ window, coversAll, left }) =>
    (!goesAlong(button) && latest(button, 'came') <= window[own].came && (coversAll || isOver(window)) ? left : -Infinity)));
}

export const isNear = (one: Point, other: Point) => Math.hypot(one.x - other.x, one.y - other.y) <= NEAR;

/** A thumb slips. On a map, each place is for something else. */
const isThere = (place: Place, button: DisplayObject | undefined, at: Point) =>
  isNear(at, place.at) || (button !== undefined && button === place.button && !isWide(button));

/** Whether the last tap was one more of a fast row. */
export const isInRow = () => row !== undefined && row.time > row.from;
/** When the finger of the last tap came down. */
export const pressedAt = () => row?.time ?? now();

/** Whether a tap would still reach the object where the finger was. */
export function isHit(object: DisplayObject, { stageX: x, stageY: y }: FingerEvent) {
  const { stage } = object;
  if (!stage) return false;
  const hit = hitTest(stage, x, y, { x, y }, giftAt(stage, { x, y }) ? row!.from : undefined);
  return upFrom(hit).includes(object);
}

/** For tests: the next tap is no hasty one. */
export function hasLooked() {
  lookedAt = now();
  vain.until = -Infinity;
  row = undefined;
}

/** How long ago a finger left the screen, in milliseconds. */
export const sinceTap = () => now() - lastLifted;

/** Whether players have tapped after a moment: not the tap in which that was. */
export const hasTappedSince = (time: number) => lastLifted > time;

/** Whether players have turned to another page after a moment: not with the tap in which that was. */
export const hasTurnedPage = (since: number) => turnedAt > since;

/** What the last tap that counted was for, and all that held it then, unless the finger has moved something since. */
export const lastTapped = (): readonly DisplayObject[] => last.way;
export const lastPlace = (): Point => last.at;

/** Whether players have tapped on at one place: they mean each of those taps. */
export const isSteady = () => last.isSteady;

/** Whether players tap once more where they have tapped last. */
export const isAgain = () => last.isAgain;

/** Whether a window came while the finger of the last tap was on its way: it was for what lay below. */
export const hasComeUnseen = (window: DisplayObject) => last.time >= window[own].came && last.time - window[own].came < REACTION_MS;

/** Whether a window has come to the front later than another one. */
export const isOver = (window: DisplayObject, other: DisplayObject) => window[own].came > other[own].came;

/** A finger has left the screen. */
export function hasLifted() {
  lastLifted = now();
}

/** What players have tapped for is there. Those who have tapped more than once don't stop at once: so long nothing takes a tap there. */
export function hasAnswered(restMs = 0) {
  answeredAt = now();
  if (restMs) vain = { ...(row ?? last), until: answeredAt + restMs };
}

/** The last tap was for nothing: the button waits for another one. Whoever taps on means it. */
export function wasForNothing() {
  if (row) Object.assign(row, { taps: undefined, isBlind: true });
}

/** A finger has moved something, or stopped what flew: the next tap is none of the row. */
export function hasDragged() {
  row = undefined;
  last = noTap();
}

export function hasTapped(object: DisplayObject, at: Point) {
  const button = buttonOf(object);
  const isAgain = isThere(last, button, at);
  const isTab = isIn(upFrom(object), 'tab');
  if (!isTab || !isQuick) claimed = undefined;
  else if (last.taps === 'claim') claimed = last;
  last = { way: upFrom(object), button, taps: button?.taps ?? 'once', at, time: row?.time ?? now(), isAgain, isSteady: isQuick && isAgain };
  if (isTab) turnedAt = now();
  // they have gone on
  vain.until = -Infinity;
  if (!last.isSteady) usedThere.clear();
  if (!button || isEnd(last.taps)) return;
  used = last;
  usedThere.set(button, last.time);
}

/** The last tap is meant for what is seen below: it gets it. */
export function handOn(object: DisplayObject, { x, y } = object.toStage(object.width / 2, object.height / 2)) {
  object.dispatch(Object.assign(new FingerEvent(TOUCH_TAP, true), { stageX: x, stageY: y }));
  hasTapped(object, { x, y });
}

/** What took the last tap has gone: it is for what was seen there. */
export function handDown(stage: Stage, { stageX: x, stageY: y }: FingerEvent) {
  const below = buttonOf(hitTest(stage, x, y));
  if (below) handOn(below, { x, y });
}

/** The last tap has put away what players have used a button for: one tap too many doesn't use it again. */
export function hasPutAway() {
  used = noTap();
}

/** It stands for something else from now on, or elsewhere. */
export function renew(object: DisplayObject) {
  standsIn(object, 0);
  object[own].renewed = now();
}

/** It comes in, and can be seen in so many milliseconds. */
export function standsIn(object: DisplayObject, ms: number) {
  object[own].since = Math.max(object[own].since, now() + ms);
}

/** A window comes to the front. */
export function comesOver(window: DisplayObject, hasShade = false) {
  window[own].since = window[own].came = now();
  window[own].hasShade = hasShade;
}

/** Nobody has tapped for a window: it sells nothing before players can have read it. */
export function comesUnasked(window: DisplayObject, is = true) {
  window[own].isUnasked = is;
}

export const isUnasked = (window: DisplayObject) => window[own].isUnasked;

/** The shade under a window. A finger beside one that leaves all in sight is on its way to what lies there. */
export function comesWith(shade: DisplayObject, window: DisplayObject, isBright: boolean) {
  Object.assign(shade[own], { came: window[own].came, shade: isBright ? 'bright' : 'dark' });
}

/** A window is about to leave its layer: taps that are on their way to it, or to its shade, are for nothing that lies below. */
export function leaves(window: DisplayObject, coversAll: boolean) {
  const left = now();
  gone = gone.filter((one) => left - one.left < READ_MS);
  // a finger that comes down as a window goes by itself was for its shade
  const hadAll = coversAll || (window[own].hasShade && left - lastLifted >= ROW_MS);
  gone.push({ window, coversAll: hadAll, left });
}

onReset(() => {
  lastLifted = answeredAt = turnedAt = lookedAt = -Infinity;
  row = undefined;
  isQuick = tapsOn = false;
  last = used = noTap();
  claimed = undefined;
  usedThere.clear();
  vain = { ...last, until: -Infinity };
  gone = [];
});
