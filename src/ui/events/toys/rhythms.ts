/** How a light runs around a ring. */
export interface Rhythm {
  /** Milliseconds until its next step, after so many steps and so much time. */
  delay(steps: number, spent: number): number;
  /** Whether it may come to rest by then. */
  mayRest(steps: number, spent: number): boolean;
  /** It stands on its prize so long before the prize is handed out. */
  holdMs: number;
}

const LEAST = 35;
const QUICKER = 30;
const SLOWER = 50;

/** It starts slowly, runs, and after `slowFrom` ms becomes slower with each step. It may rest after `restFrom` ms. */
export function rushing(first: number, slowFrom: number, restFrom: number, holdMs = 800): Rhythm {
  const speedingUp = Math.ceil((first - LEAST) / QUICKER);
  let last = first;
  return {
    delay(steps, spent) {
      if (steps <= speedingUp) last = Math.max(LEAST, first - steps * QUICKER);
      else if (spent > slowFrom) last += SLOWER;
      return last;
    },
    mayRest: (_steps, spent) => spent > restFrom,
    holdMs,
  };
}

/** Number of steps at each pace; the last one goes on. It may rest after `restFrom` steps. */
export function staged(stages: readonly [steps: number, ms: number][], restFrom: number, holdMs = 100): Rhythm {
  return {
    delay(steps) {
      let before = 0;
      return (stages.find(([count]) => steps < (before += count)) ?? stages.at(-1)!)[1];
    },
    mayRest: (steps) => steps >= restFrom,
    holdMs,
  };
}
