import { EventMgr } from '../boot/EventMgr.ts';
import { allHere } from '../core/arrival.ts';
import { GameData } from '../core/GameData.ts';
import { GameSystemOpen } from '../core/gates/GameSystemOpen.ts';
import { loadMeanwhile } from '../core/loads.ts';
import { socket } from '../core/socket.ts';
import { user } from '../core/user.ts';
import { after, cancel, now } from '../engine/loop.ts';
import { onReset } from '../engine/reset.ts';
import { App } from '../framework/App.ts';
import { loadRole } from './Loading.ts';
import { session } from './login/session.ts';

/** From one time to the next: longer each time, while replies get lost again and again. */
const FIRST_REST_MS = 10_000;
const LONGEST_REST_MS = 600_000;
/** Who the player is: the server always has an answer to that. */
export const ROLE = 2001;
const role = { loadData: loadRole };
const STEPS: readonly (() => unknown)[] = [
  () => GameSystemOpen.systemOpenCheck(), () => loadMeanwhile([role]), () => user.loadOtherSystem(), () => user.loadActivityInfo(),
];

const initial = {
  isMissed: false,
  /** The line is gone: the next login fetches everything. */
  isAway: false,
  restMs: FIRST_REST_MS,
  rest: undefined as number | undefined,
  /** Who can't go on before they know what became of their request: for them there is no rest. */
  waiting: [] as (() => void)[],
  /** Who waits for the run that is under way. */
  served: undefined as (() => void)[] | undefined,
  /** When the last run, or the last login, began. */
  begunAt: -Infinity,
};
let state = { ...initial };

/** What was given up before a run began is known at its end. */
const isCovered = () => state.begunAt >= socket.lostAt;

/** A reply got lost: what it would have told is fetched behind the scene, once for all of them. */
export function catchUp(): void {
  if (isCovered()) return;
  state.isMissed = true;
  // several get lost at once: one run is for all of them
  queueMicrotask(makeUp);
}

/** Done when the client knows all that the server has done until now, or when the player has left. */
export function caughtUp(): Promise<void> {
  if (!session.isOpen || (isCovered() && !state.served)) return Promise.resolve();
  const known = new Promise<void>((done) => void (isCovered() ? state.served! : state.waiting).push(done));
  catchUp();
  return known;
}

/** Done when the server has answered something that was asked now; after a lost line when the next login is through. */
export async function heard(): Promise<void> {
  while (session.isOpen) {
    const askedAt = now();
    try {
      await socket.byItself(() => socket.request(ROLE, {}, false));
      return;
    } catch {
      socket.leaveIfSilent(askedAt);
      await caughtUp();
    }
  }
}

/**
 * Fetches what was missed, as soon as nothing else loads: whoever ends a loading calls this. Screens that load something of
 * their own do so again with "MISSED_MADE_UP".
 */
export async function makeUp(): Promise<void> {
  // a line that is lost may be told of only with the next frame, for which a hidden game waits long
  const isHere = session.isOpen && GameData.readyNotify && !state.isAway && App.Socket.isConnecting();
  const isFree = isHere && !allHere() && !state.served;
  if (!isFree || !state.isMissed || (state.rest !== undefined && !state.waiting.length)) return;
  const run = (state.served = state.waiting);
  state.waiting = [];
  state.isMissed = false;
  state.begunAt = now();
  cancel(state.rest);
  state.rest = after(state.restMs, () => {
    state.rest = undefined;
    state.restMs = state.isMissed ? Math.min(2 * state.restMs, LONGEST_REST_MS) : FIRST_REST_MS;
    void makeUp();
  });
  for (const step of STEPS) {
    try {
      if (run === state.served) await step();
    } catch (error) {
      // buttons wait for the end of this
      console.error('failed to catch up:', error);
    }
  }
  if (run !== state.served) return;
  state.served = undefined;
  free(run);
  EventMgr.inst.event('MISSED_MADE_UP');
  void makeUp();
}

/** The line is lost, or the login fetches everything: who waits goes on when it has. */
export function leaveToLogin(): void {
  state.isAway = true;
  state.waiting.push(...(state.served ?? []));
  state.served = undefined;
  state.begunAt = -Infinity;
}

/** A login has fetched all that is here. */
export function loggedIn(): void {
  state.isAway = false;
  // else most of it is still on its way
  if (!allHere()) {
    state.isMissed = false;
    state.begunAt = now();
    free(state.waiting.splice(0));
  }
  void makeUp();
}

/** The player is back at the login screen, and nobody waits any more. */
export function giveUp(): void {
  state.isMissed = false;
  leaveToLogin();
  free(state.waiting.splice(0));
}

function free(waiting: readonly (() => void)[]) {
  for (const done of waiting) done();
}

onReset(() => {
  state = { ...initial, waiting: [] };
});
