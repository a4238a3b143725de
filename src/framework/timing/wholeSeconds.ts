import { now } from '../../engine/loop.ts';

const SECOND = 1000;

/**
 * For counters that step each second: answers how many have passed since it was last asked. A timer makes up for a minute
 * at most, however long the game was hidden.
 */
export function wholeSeconds(): () => number {
  let counted = now();
  return () => {
    const passed = Math.round((now() - counted) / SECOND);
    counted += passed * SECOND;
    return passed;
  };
}
