import { limitedActivity, LimitState } from '../../campaign/limited.ts';
import { watchClock } from '../../clock.ts';
import { command, meant } from '../../commands.ts';
import { isOpenTo } from '../../crossServer/rivals.ts';
import { when } from '../../events.ts';
import { dayOf, onlyFor, push, type Role, SECOND } from '../../game.ts';
import { allLegions, legionById, legionOf } from '../legions.ts';
import { Phase } from './calendar.ts';
import { LegionWar } from './LegionWar.ts';

const SYSTEM = 87;
const PHASES: Readonly<Record<string, number>> = { prepare: Phase.prepare, join: Phase.join, joinEnd: Phase.joinEnd, open: Phase.open, close: Phase.close };
/** Without a legion there is no war. */
const PEACE = { st: Phase.none, cd: 0, red: 0, wd: 0, ah: 0 };

export const stateOf = (role: Role) => (legionOf(role.world, role.id) ? LegionWar.of(role).stateFor(role) : PEACE);

limitedActivity(5801, (role) => {
  const { st, cd } = stateOf(role);
  const { world } = role;
  if (st === Phase.none) return undefined;
  if (st === Phase.open) return LimitState.running;
  // who has just founded a legion fights tomorrow
  return st === Phase.close || dayOf(world.now() + cd * SECOND) > dayOf(world.now()) ? LimitState.over : LimitState.waiting;
});

watchClock((role) => void (legionOf(role.world, role.id) && LegionWar.of(role)));

onlyFor(5012, (role) => isOpenTo(role, SYSTEM));

when('legionJoined', (role) => push(role, 5012, stateOf(role)));
when('legionLeft', (role, { legion: id }) => {
  const legion = legionById(role.world, id);
  if (legion) {
    const own = new LegionWar(role.world, legion);
    own.leave(role.id);
    own.war.signed = own.war.signed.filter((one) => one !== role.id);
  }
  push(role, 5012, PEACE);
});

/**
 * `POST /legionWar`: `{ "player": "anna", "phase": "open", "seconds": 600 }` begins a phase of their legion's war, after all
 * those between; `{ "event": 2 }` brings something special to the land: 1 supplies, 2 a treasure house, 3 somebody who
 * hides. Without a player all legions are meant.
 */
command('legionWar', (world, { phase, seconds, event, ...who }) => {
  const legions = who.player ? meant(world, who).flatMap(({ id }) => legionOf(world, id) ?? []) : allLegions(world);
  for (const legion of legions) {
    const own = new LegionWar(world, legion).goOn();
    if (phase) own.bring(PHASES[phase], seconds && seconds * SECOND);
    if (event) own.bringEvent(event);
  }
});
