import { allHere } from '../core/arrival.ts';
import { GameData } from '../core/GameData.ts';
import { GameSystemOpen } from '../core/gates/GameSystemOpen.ts';
import { user } from '../core/user.ts';
import { after } from '../engine/loop.ts';
import { onReset } from '../engine/reset.ts';
import { loadRole } from './Loading.ts';
import { session } from './login/session.ts';

/** A line that stays slow must not be busy with this alone. */
const REST_MS = 30_000;
const STEPS = [loadRole, () => user.loadOtherSystem(), () => user.loadActivityInfo()];

let isResting = false;
let isWanted = false;

/** Replies came too late: what they would have told is fetched behind the scene, once for all of them. */
export async function catchUp(): Promise<void> {
  // a login loads everything anyway
  if (!session.isOpen || !GameData.readyNotify || allHere()) return;
  isWanted = isResting;
  if (isResting) return;
  isResting = true;
  after(REST_MS, () => {
    isResting = false;
    if (isWanted) void catchUp();
  });
  GameSystemOpen.systemOpenCheck();
  // what fails is missed once more
  for (const step of STEPS) await step().catch(() => {});
}

onReset(() => {
  isResting = isWanted = false;
});
