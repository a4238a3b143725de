import { EventMgr } from '../boot/EventMgr.ts';
import { allHere } from '../core/arrival.ts';
import { GameData } from '../core/GameData.ts';
import { GameSystemOpen } from '../core/gates/GameSystemOpen.ts';
import { loadMeanwhile } from '../core/loads.ts';
import { user } from '../core/user.ts';
import { after, cancel } from '../engine/loop.ts';
import { onReset } from '../engine/reset.ts';
import { loadRole } from './Loading.ts';
import { session } from './login/session.ts';

/** A line that stays slow must not be busy with this alone. */
const REST_MS = 30_000;
const role = { loadData: loadRole };
const STEPS = [() => loadMeanwhile([role]), () => user.loadOtherSystem(), () => user.loadActivityInfo()];

let isMissed = false;
let rest: number | undefined;
/** Who can't go on before he knows what became of his request: for him there is no rest. */
let waiting: (() => void)[] = [];
/** Who waits for the run that is under way. */
let served: (() => void)[] | undefined;

/** Replies came too late: what they would have told is fetched behind the scene, once for all of them. */
export function catchUp(): void {
  isMissed = true;
  void makeUp();
}

/** Done when the client knows all that the server has done until now, or when the player has left. */
export function caughtUp(): Promise<void> {
  if (!session.isOpen) return Promise.resolve();
  const known = new Promise<void>((done) => void waiting.push(done));
  catchUp();
  return known;
}

/**
 * Fetches what was missed, as soon as nothing else loads: whoever ends a loading calls this. Screens that load something of
 * their own do so again with "MISSED_MADE_UP".
 */
export async function makeUp(): Promise<void> {
  const isFree = session.isOpen && GameData.readyNotify && !allHere() && !served;
  if (!isFree || !isMissed || (rest !== undefined && !waiting.length)) return;
  const run = (served = waiting);
  waiting = [];
  isMissed = false;
  cancel(rest);
  rest = after(REST_MS, () => {
    rest = undefined;
    void makeUp();
  });
  GameSystemOpen.systemOpenCheck();
  // what fails is missed once more; who waits for it gets a second try at once
  if (!(await loadAll(run)) && run.length) await loadAll(run);
  if (run !== served) return;
  served = undefined;
  for (const done of run) done();
  EventMgr.inst.event('MISSED_MADE_UP');
  void makeUp();
}

/** Answers whether all replies came in time. Ends with its run. */
async function loadAll(run: unknown) {
  let isWhole = true;
  for (const step of STEPS) if (run === served) isWhole = (await step()) && isWhole;
  return isWhole;
}

/** The player is back at the login screen, and nobody waits any more. */
export function giveUp(): void {
  isMissed = false;
  for (const done of [...waiting.splice(0), ...(served ?? [])]) done();
  served = undefined;
}

onReset(() => {
  isMissed = false;
  rest = served = undefined;
  waiting = [];
});
