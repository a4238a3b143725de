import { callLater } from '../engine/loop.ts';

// Players go on while the client waits for what they have tapped for. What runs after a tap is known to be for it until the next
// frame, and so is what runs after each reply or rest that follows from it: it asks whether they are still where they have tapped.

/** Remembers where the player is; the answer tells whether they are still there. The game says how. */
export const places = { remember: (): (() => boolean) => () => true };

/** Nothing while what runs is for no tap. */
let isHere: boolean | undefined;

/** Whether the player is still where they have tapped for what runs now. What nobody has tapped for is always in its place. */
export const isStillHere = (): boolean => isHere !== false;

/** What runs from now on is for something else. */
export function begin(here?: boolean): void {
  isHere = here;
  if (here !== undefined) callLater(begin);
}

/** Who waits for what a frame brings goes on right after it. */
const goOn = (here: boolean | undefined) => queueMicrotask(() => begin(here));

/** For who asks for something now: the answer is called when it comes, and also told whether nothing else is wanted by then. */
export function keepPlace(): (isWanted: boolean) => void {
  const isThere = isHere ? places.remember() : undefined;
  const here = isHere;
  return (isWanted) => goOn(isThere ? isThere() && isWanted : here);
}

/** For who only rests: the answer is called at the end. */
export function rest(done: () => void): () => void {
  const here = isHere;
  return () => {
    if (here !== undefined) goOn(here);
    done();
  };
}
