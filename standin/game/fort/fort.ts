/*
 * Gathers what coins, pool, fights, camps and bosses report into one state of the fort, which
 * opcode 4501 answers on request. The same state is pushed as 4526 on a new day, when a level is
 * passed and after an order of the `fort` command, so that clients needn't ask. Roles whose fort
 * isn't open yet get none of these pushes.
 */
import type { FortBody } from '../../../src/fort/FortRecords.ts';
import { onNewDay } from '../clock.ts';
import { command, meant } from '../commands.ts';
import { when } from '../events.ts';
import { on, push, refuse, type Role } from '../game.ts';
import { bossRecord, bringBoss, callAgain } from './bosses.ts';
import { campRecords, endTrainings, openQuestion } from './camps.ts';
import { coinRecord, fillStores } from './coins.ts';
import { isOpen, Refusal, sights } from './common.ts';
import { campedAt, counts, renewEnemies } from './fights.ts';
import { untilRanked } from './integrals.ts';
import { poolRecord, receiveHelp } from './pool.ts';
import { friendRecords } from './visits.ts';

const stateOf = (role: Role): FortBody => ({
  ch: coinRecord(role), pp: poolRecord(role), ff: { ...counts(role), ...campedAt(role), fb: bossRecord(role, role.id) },
  tcs: campRecords(role), a: openQuestion(role), pl: sights(role).pulled, scd: callAgain(role), pcd: untilRanked(role.world),
});

on(4501, stateOf);
on(4539, (role) => {
  const data = sights(role);
  data.pulled = data.pulled ? 0 : 1;
  return { pl: data.pulled };
});

const tellAll = (role: Role) => {
  if (isOpen(role)) push(role, 4526, stateOf(role));
};
// prayers, trainings and fights begin anew, and friends can be helped again
onNewDay((role) => {
  if (isOpen(role)) push(role, 4526, { ...stateOf(role), ...friendRecords(role) });
});
// a higher level opens buildings and camps
when('levelPassed', tellAll);

/** What `POST /fort` can do: `{ "player": "anna", "do": "boss" }`. */
const ORDERS: Record<string, (role: Role, body: any) => void> = {
  boss: bringBoss,
  enemies: renewEnemies,
  stores: (role, { hours = 8 }) => fillStores(role, hours),
  trainings: endTrainings,
  // The first friend listed plays the helper; with an empty list `refuse` throws while the
  // argument is evaluated, so `receiveHelp` isn't reached.
  help: (role) => receiveHelp(role, friendRecords(role).fs.map(({ aid }) => ({ id: aid }))[0] ?? refuse(Refusal.notPossible)),
};

command('fort', (world, body) => {
  for (const role of meant(world, body).filter(isOpen)) {
    // An unknown order throws at the first open fort, so the loop ends there and nothing is
    // pushed.
    (ORDERS[body.do] ?? refuse(Refusal.notPossible))(role, body);
    push(role, 4526, stateOf(role));
  }
});
