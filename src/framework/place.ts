import { callLater, now } from '../engine/loop.ts';
import { onReset } from '../engine/reset.ts';

// Players go on while the client waits for what they have tapped for. Only what they have tapped for last opens, and only where they
// have tapped for it; the rest is told. What runs after a tap is known to be for it until the next frame, and so is what runs after each
// reply or rest that follows from it. That holds because between two frames only one errand goes on.

/** Remembers where the player is; the answer tells whether they are still there. The game says how. */
export const places = { remember: (): (() => boolean) => () => true };

/**
 * What runs now is for one more step of a fast row. Whoever runs out in it taps on for a moment: they read of no refusal, and
 * nothing leads them elsewhere. After a pause they learn what they lack.
 */
export const steps = { isOneMore: false };

/** What a reply brings with it comes no later. */
const BEHIND_MS = 500;

/** All that follows from one tap. */
interface Errand {
  /** Later ones have higher numbers. */
  number: number;
  isHere: boolean;
  isClaim: boolean;
  /** What shows only later what it has brought, such as the animation of a draw. */
  later: Promise<unknown>[];
}

/** Nothing while what runs is for no tap. */
let errand: Errand | undefined;
let isUnderWay = false;
/** Whose reply has come, or whose rest is over, in this order. */
let waiting: { errand: Errand | undefined; done: () => void }[] = [];
let begun = 0;
/** The number of the last errand that has asked the server for something, or has opened a window. */
let lastWish = 0;
let answered: { errand?: Errand | undefined; at: number } = { at: -Infinity };

/**
 * Whether the player is still where they have tapped for what runs now, and has asked for nothing else since. What nobody has tapped for
 * is always in its place.
 */
export const isStillHere = (): boolean => errand?.isHere !== false;

/** What runs until the next frame is for this. */
function turnTo(next: Errand | undefined) {
  errand = next;
  if (!isUnderWay) callLater(end);
  isUnderWay = true;
}

function end() {
  errand = undefined;
  isUnderWay = false;
  if (waiting.length) queueMicrotask(goOn);
}

function goOn() {
  if (isUnderWay || !waiting.length) return;
  turnTo(waiting[0].errand);
  while (waiting.length && waiting[0].errand === errand) waiting.shift()!.done();
}

function queue(next: Errand | undefined, done: () => void) {
  waiting.push({ errand: next, done });
  queueMicrotask(goOn);
}

/** Whether somebody has yet to use a reply that has come: what the server has told since is newer. */
export const isReplyUnused = (): boolean => waiting.length > 0;

/** What runs now is for a tap, however many replies ago. */
export const isOnErrand = (): boolean => errand !== undefined;

/** What runs now is for a tap on something free. */
export const isClaiming = (): boolean => errand?.isClaim === true;

/** A tap has its effect, or a countdown acts for the player. */
export function beginErrand(isHere = true, isClaim = false): Errand {
  const next: Errand = { number: ++begun, isHere, isClaim, later: [] };
  turnTo(next);
  return next;
}

/** What a reply has brought shows only then: the button that has asked for it is busy as long. */
export const busyUntil = (shown: Promise<unknown>): void => void errand?.later.push(shown);

/**
 * Players have tapped for something: what they had asked for before doesn't open any more, not even when they have closed this. A gift that
 * they take on the way changes nothing.
 */
export function noteWish(): void {
  if (errand && !errand.isClaim) lastWish = Math.max(lastWish, errand.number);
}

/** For who asks the server now, as players wish or by the way: the answer is called when the reply comes, with what goes on then. */
export function keepPlace(isWish = true): (done: () => void) => void {
  const asked = errand;
  const isThere = asked?.isHere ? places.remember() : () => false;
  if (isWish) noteWish();
  return (done) => {
    answered = { errand: asked, at: now() };
    queue(asked, () => {
      if (asked) asked.isHere = isThere() && asked.number >= lastWish;
      done();
    });
  };
}

/** What the server tells right behind a reply, such as the goods of a purchase, is for the same tap. */
export function hearBehind(hear: () => void): void {
  errand = now() - answered.at < BEHIND_MS ? answered.errand : undefined;
  hear();
  errand = undefined;
}

/** For who only rests: ends that. */
export function afterRest(done: () => void): () => void {
  const rested = errand;
  return () => queue(rested, done);
}

onReset(() => {
  errand = undefined;
  isUnderWay = false;
  waiting = [];
  begun = lastWish = 0;
  answered = { at: -Infinity };
  steps.isOneMore = false;
});
