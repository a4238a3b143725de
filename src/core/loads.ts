import { after, cancel } from '../engine/loop.ts';
import { onReset } from '../engine/reset.ts';
import { PARAM_TIMEOUT } from '../framework/network/SocketClient.ts';
import { socket } from './socket.ts';

const FIRST_PAUSE_MS = 10_000;
const LONGEST_PAUSE_MS = 600_000;

/** What fetches a system's data. */
export interface Loads {
  loadData(): unknown;
}

const retries = new Map<Loads, number>();
const underWay = new Set<Loads>();

/**
 * For data that the game can do without for a while. What the server refuses, or never answers, is asked for again, after
 * longer and longer pauses.
 */
export async function loadMeanwhile(all: readonly Loads[]): Promise<void> {
  await Promise.all(all.map((loads) => load(loads)));
}

/**
 * What a countdown asks for at its end. It may be asked each second until the answer is there: after a refusal that only
 * happens after longer and longer pauses, and by itself.
 */
export class DueRequest implements Loads {
  constructor(readonly loadData: () => Promise<unknown>) {}

  ask(): void {
    if (!underWay.has(this) && !retries.has(this)) void load(this);
  }
}

async function load(loads: Loads, pause = FIRST_PAUSE_MS) {
  cancel(retries.get(loads));
  retries.delete(loads);
  underWay.add(loads);
  try {
    await socket.byItself(() => loads.loadData());
  } catch (error) {
    // forgotten with the line
    if (!underWay.has(loads)) return;
    if (error !== PARAM_TIMEOUT) console.error('failed to load:', error);
    cancel(retries.get(loads));
    retries.set(loads, after(pause, () => void load(loads, Math.min(2 * pause, LONGEST_PAUSE_MS))));
  } finally {
    underWay.delete(loads);
  }
}

/** The line is gone: the next login loads everything anew. */
export function forgetRetries(): void {
  for (const retry of retries.values()) cancel(retry);
  retries.clear();
  underWay.clear();
}

onReset(forgetRetries);
