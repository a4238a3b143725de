import type { DisplayObject } from '../../engine/display/DisplayObject.ts';

/** Somebody wants a view to open. */
export interface Wish {
  /** What was tapped for it. */
  tapped?: DisplayObject | undefined;
}

/** The newest wish for each view whose code still loads, by the view's name. Closing the view ends it. */
export const wishes = new Map<string, Wish>();

/** With a tap elsewhere players have turned to a window: what they have tapped for before doesn't open over it any more. */
export function dropWishesBefore(tapped: DisplayObject | undefined): void {
  for (const [name, wish] of wishes) if (wish.tapped && wish.tapped !== tapped) wishes.delete(name);
}
