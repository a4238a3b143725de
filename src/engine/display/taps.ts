import type { Container } from './Container.ts';
import type { DisplayObject } from './DisplayObject.ts';
import type { Stage } from './Stage.ts';
import { FingerEvent, TOUCH_TAP } from '../events.ts';
import { buttonOf, hitTest, upFrom } from './hits.ts';
import { own } from './own.ts';
import { now } from '../loop.ts';
import { onReset } from '../reset.ts';
import type { Point } from './space.ts';

// Which taps count. Two rules, for whatever lies under the finger:
//
// 1. Seen. Nobody reacts in less than 0.3 s: what has come, moved, changed or been uncovered since takes no tap.
// 2. A fast row does one thing. Taps at one place that follow each other in less than 0.4 s are a row, which is for what its first
//    tap was for. Which of the others count, the button says by `taps`.
//
// The third, that a button is busy until the reply to its tap is there, is `Click`'s.

/**
 * Which taps of a fast row count on a button, apart from its first one.
 *
 *   once    none. That is every button that says nothing
 *   tab     none, but the next tab gets its tap also when the last one has just opened a window over it
 *   step    each, in a row of steps: one level more, at the price that has come by then
 *   claim   each, in a row of claims: one gift after the other, also below the window that shows them
 *   exit    each, in a row of exits; of other rows those that come when it has been there for a second. It only closes or leads on
 *   shot    each, of any row, and from the first moment on: it costs nothing
 */
export type Taps = 'once' | 'tab' | 'step' | 'claim' | 'exit' | 'shot';

export const REACTION_MS = 300;
const ROW_MS = 400;
/** Whoever taps fast has read by then what lies under the finger. */
const READ_MS = 1000;
/** What comes later has come by itself. */
const ASKED_MS = 1000;
/** Distance within which taps are at the same place. */
const NEAR = 40;

interface Row {
  at: Point;
  from: number;
  /** When its last tap began. */
  time: number;
  /** What it is for, as soon as one of its taps has counted. */
  taps?: Taps;
}

let row: Row | undefined;
/** Windows that have left their layer. */
let gone: { window: DisplayObject; layer: Container; hasShade: boolean; left: number }[] = [];
/** What was there then has been looked at. */
let lookedAt = -Infinity;
let lastLifted = -Infinity;
let tapped: readonly DisplayObject[] = [];

/** What a finger that comes down there is for, below windows that have come since `seenAt`. A stray one taps nothing. */
export function aim(stage: Stage, at: Point) {
  if (!row || !isNear(at, row.at) || now() - row.time >= ROW_MS) row = { at, from: now(), time: now() };
  row.time = now();
  const seenAt = giftAt(stage, at) ? row.from : wayBelow(stage, at) ? lastSeen() : Infinity;
  const pressed = hitTest(stage, at.x, at.y, at, seenAt) ?? stage;
  return { pressed, seenAt, isStray: !counts(buttonOf(pressed), at, row) };
}

/**
 * Whether a finger is on its way to what a window has just covered: because that has come by itself, or because the finger goes along
 * a bar of tabs.
 */
function wayBelow(stage: Stage, at: Point): boolean {
  const isTab = (object: DisplayObject | undefined) => object?.taps === 'tab';
  return sinceTap() > ASKED_MS || (tapped.some(isTab) && isTab(buttonOf(hitTest(stage, at.x, at.y, at, lastSeen()))));
}

/** A row of claims takes the next gift, though the window of the last one may lie over it. */
function giftAt(stage: Stage, at: Point): boolean {
  return row?.taps === 'claim' && buttonOf(hitTest(stage, at.x, at.y, at, row.from))?.taps === 'claim';
}

function counts(button: DisplayObject | undefined, at: Point, row: Row): boolean {
  const taps = button?.taps ?? 'once';
  const isMore = taps === row.taps && taps !== 'once' && taps !== 'tab';
  const isFree = taps === 'shot' || (taps === 'claim' && isMore);
  const changed = latest(button);
  if (!isFree && isForGone(button, at)) {
    // so are those that follow
    row.taps ??= 'exit';
    return false;
  }
  if (!isFree && changed > lastSeen()) return false;
  const isFirst = !row.taps;
  row.taps ??= taps;
  return isFirst || isFree || isMore || (taps === 'exit' && now() - changed >= READ_MS);
}

/** What has come later hasn't been seen yet. */
const lastSeen = () => Math.max(now() - REACTION_MS, lookedAt);

/** When the object, or what holds it, has last come, moved or changed. */
function latest(object: DisplayObject | undefined) {
  let time = -Infinity;
  for (let at = object; at; at = at.parent) time = Math.max(time, at[own].since);
  return time;
}

/** Whether the player has still seen a window over the button that has left by now. */
const isForGone = (button: DisplayObject | undefined, { x, y }: Point) => gone.some(({ window, layer, hasShade, left }) =>
  left > lastSeen() && !isOver(button, layer) && (hasShade || hitTest(window, x, y)));

function isOver(object: DisplayObject | undefined, layer: Container) {
  const layers = layer.parent?.[own].children ?? [];
  return layers.indexOf(layer) < layers.findIndex((other) => upFrom(object).includes(other));
}

export const isNear = (one: Point, other: Point) => Math.hypot(one.x - other.x, one.y - other.y) <= NEAR;

/** Whether the last tap was one more of a fast row. */
export const isInRow = () => row !== undefined && row.time > row.from;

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
  endRow();
}

/** How long ago a finger left the screen, in milliseconds. */
export const sinceTap = () => now() - lastLifted;

/** Whether players have tapped after a moment: not the tap in which that was. */
export const hasTappedSince = (time: number) => lastLifted > time;

/** What the last tap that counted was for, and all that held it then, unless the finger has moved something since. */
export const lastTapped = (): readonly DisplayObject[] => tapped;

/** A finger has left the screen. */
export function hasLifted() {
  lastLifted = now();
}

/** The next tap is none of the row. */
export function endRow() {
  row = undefined;
}

/** A finger moves something. */
export function hasDragged() {
  endRow();
  tapped = [];
}

export function hasTapped(object: DisplayObject) {
  tapped = upFrom(object);
}

/** The last tap is meant for what is seen below: it gets it. */
export function handOn(object: DisplayObject, { x, y } = object.toStage(object.width / 2, object.height / 2)) {
  object.dispatch(Object.assign(new FingerEvent(TOUCH_TAP, true), { stageX: x, stageY: y }));
  hasTapped(object);
}

/** It stands for something else from now on, or elsewhere, or has brought what the player should see first. */
export function renew(object: DisplayObject) {
  object[own].since = now();
}

/** A window comes to the front. */
export function comesOver(window: DisplayObject) {
  window[own].since = window[own].came = now();
}

/** The shade under a window. */
export function comesWith(shade: DisplayObject, window: DisplayObject) {
  shade[own].came = window[own].came;
}

/** A window is about to leave its layer: taps that are on their way to it, or to its shade, are for nothing that lies below. */
export function leaves(window: DisplayObject, layer: Container, hasShade: boolean) {
  const left = now();
  gone = gone.filter((one) => left - one.left < REACTION_MS);
  // nobody has seen what only passed by
  if (left - window[own].came >= REACTION_MS) gone.push({ window, layer, hasShade, left });
}

onReset(() => {
  lastLifted = lookedAt = -Infinity;
  row = undefined;
  gone = [];
  tapped = [];
});
