import type { Container } from '../engine/display/Container.ts';
import { after, now } from '../engine/loop.ts';

const SEES_MS = 800;
const LOOK_MS = 100;
const LONGEST_MS = 8000;

/** Who hurries through the last words of a story taps where the next thing comes: they see it before it takes taps, and all of it if it `goesOn`. */
export function seenFirst(parts: readonly (Container | undefined)[], ms = SEES_MS, goesOn = () => false): void {
  const take = (areTaken: boolean) => {
    for (const part of parts) if (part) part.touchChildren = areTaken;
  };
  const end = now() + LONGEST_MS;
  const look = () => {
    if (goesOn() && now() < end) after(LOOK_MS, look);
    else take(true);
  };
  take(false);
  after(ms, look);
}
