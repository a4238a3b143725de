import type { Container } from '../engine/display/Container.ts';
import { after } from '../engine/loop.ts';

const SEES_MS = 800;

/** Who hurries through the last words of a story taps where the next thing comes: they see it before it takes taps. */
export function seenFirst(parts: readonly (Container | undefined)[], ms = SEES_MS): void {
  const take = (areTaken: boolean) => {
    for (const part of parts) if (part) part.touchChildren = areTaken;
  };
  take(false);
  after(ms, () => take(true));
}
