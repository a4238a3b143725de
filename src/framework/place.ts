import { callLater, now } from '../engine/loop.ts';
import { onReset } from '../engine/reset.ts';

// Players go on while the client waits for what they have tapped for. What runs after a tap is known to be for it until the next
// frame, and so is what runs after each reply or rest that follows from it: it asks whether they are still where they have tapped.

/** Remembers where the player is; the answer tells whether they are still there. The game says how. */
export const places = { remember: (): (() => boolean) => () => true };

/** What a reply brings with it comes no later. */
const BEHIND_MS = 500;

interface Errand {
  isHere: boolean;
  /** Nothing else of the kind was tapped for since. */
  isLast: boolean;
}

/** Nothing while what runs is for no tap. */
let errand: Errand | undefined;
/** The last one for each kind of request. */
const latest = new Map<number, Errand>();
let answered: { errand?: Errand | undefined; at: number } = { at: -Infinity };

/** Whether the player is still where they have tapped for what runs now. What nobody has tapped for is always in its place. */
export const isStillHere = (): boolean => errand?.isHere !== false;

/** The same for what is only looked at: who taps for one thing after the other on a slow line sees the last. */
export const isStillWanted = (): boolean => isStillHere() && errand?.isLast !== false;

/** What runs from now on is for something else. */
function turnTo(other?: Errand) {
  errand = other;
  if (other) callLater(turnTo);
}

/** A tap has its effect, or a countdown acts for the player. */
export const beginErrand = (isHere = true): void => turnTo({ isHere, isLast: true });

/** For who asks for something of a kind now: the answer is called in the frame that brings it. Who waits goes on right after that. */
export function keepPlace(kind: number): () => void {
  const asked = errand;
  const isThere = asked?.isHere ? places.remember() : () => false;
  if (asked) latest.set(kind, asked);
  return () => {
    const next = asked && { isHere: isThere(), isLast: latest.get(kind) === asked };
    answered = { errand: next, at: now() };
    queueMicrotask(() => turnTo(next));
  };
}

/** What the server tells right behind a reply, such as the goods of a purchase, is for the same tap. */
export function hearBehind(hear: () => void): void {
  errand = now() - answered.at < BEHIND_MS ? answered.errand : undefined;
  hear();
  errand = undefined;
}

/** For who only rests: ends that. */
export function goOn(done: () => void): () => void {
  const rested = errand;
  return () => {
    if (rested) queueMicrotask(() => turnTo(rested));
    done();
  };
}

onReset(() => {
  errand = undefined;
  latest.clear();
  answered = { at: -Infinity };
});
