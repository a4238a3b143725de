import type { DisplayObject } from '../../engine/display/DisplayObject.ts';

/** Somebody wants a view to open. */
export interface Wish {
  /** What was tapped for it, and all that held it then. */
  tapped?: readonly DisplayObject[];
}

/** The newest wish for each view whose code still loads, by the view's name. Closing the view ends it. */
export const wishes = new Map<string, Wish>();

/**
 * With a tap elsewhere players have turned to a window, or have closed one: what they have tapped for before, or in that one,
 * doesn't open over the next thing any more.
 */
export function dropWishesBefore(last: DisplayObject | undefined, closed?: DisplayObject): void {
  for (const [name, { tapped }] of wishes) {
    if (tapped && tapped[0] !== last && (!closed || tapped.includes(closed))) wishes.delete(name);
  }
}
