/*
 * Turns the client's requests about the lane battle into calls on the world's GunFight, whose
 * battle and soldiers hold the shared state. Joining a lane, buying off a wait and picking up
 * supplies go through `running`, which refuses outside the prepare and open phases; the handlers
 * for looking, records and rewards work in whatever phase there is. A command drives the same
 * object by hand.
 */
import { setting, table } from '../../../tables.ts';
import { amountsOf, grant, pay } from '../../bag.ts';
import { limitedActivity, LimitState } from '../../campaign/limited.ts';
import { watchClock } from '../../clock.ts';
import { command, meant } from '../../commands.ts';
import { on, refuse, type Role, SECOND } from '../../game.ts';
import { chosenCamps, looks, Phase } from './battles.ts';
import { GunFight, LANES } from './GunFight.ts';
import { worldLevel } from './outcome.ts';
import './talk.ts';

const NOT_POSSIBLE = 1001;
/** Somebody else was faster. */
const IS_GONE = 1401;
const PHASES: Readonly<Record<string, number>> = { notStart: Phase.notStart, prepare: Phase.prepare, open: Phase.open, close: Phase.close };

/**
 * Handlers go on after this as if the condition held, so they rely on refuse ending the request.
 */
const must = (isAllowed: unknown) => void (isAllowed || refuse(NOT_POSSIBLE));

watchClock(({ world }) => void GunFight.of(world));
// Prepare counts as running just as open does.
limitedActivity(5901, ({ world }) => {
  const { phase } = GunFight.of(world).battle;
  // its hours tell when it begins
  return phase === Phase.notStart ? undefined : phase === Phase.close ? LimitState.over : LimitState.running;
});

/** Both camps, and how the role stands between them. */
function viewFor(role: Role) {
  const fight = GunFight.of(role.world);
  const { battle, world } = fight;
  const { camp, freeAt } = fight.soldier(role.id);
  // `fcd` is what is left of the wait in milliseconds, 0 once it is over; supplies that have an
  // `aid` are left out.
  return {
    ...fight.ownRecord(role), bc: camp, fcd: Math.max(0, freeAt - world.now()), coures: fight.camps, events: battle.supplies.filter(({ aid }) => !aid), wlv: worldLevel(),
  };
}

on(5102, (role) => ({ ...viewFor(role), ...GunFight.of(role.world).phaseFor(role) }));
on(5103, (role) => {
  looks(role, true);
  return viewFor(role);
});
on(5104, (role) => {
  looks(role, false);
  const fight = GunFight.of(role.world);
  fight.leave(role.id);
  return { s: fight.battle.phase };
});

/** The battle while lanes can be joined. */
function running(role: Role) {
  const fight = GunFight.of(role.world);
  const { phase } = fight.battle;
  must(phase === Phase.prepare || phase === Phase.open);
  return { fight, own: fight.soldier(role.id), now: role.world.now() };
}

on(5105, (role, { r }) => {
  const { fight, own, now } = running(role);
  must(LANES.some((lane) => lane === r) && own.freeAt <= now && own.lane !== r);
  fight.join(role.id, r);
  fight.tellCamps();
  // `own` is read after join, so a wait that join sets is in the answer: freeAt at now + 5000
  // gives 5000.
  return { st: 1, r, fcd: own.freeAt - now };
});

on(5106, (role) => {
  const { own, now } = running(role);
  // Only a soldier outside the lanes who still waits can pay. Payment comes before freeAt changes,
  // so a refused one leaves the wait as it was.
  must(!own.lane && own.freeAt > now);
  pay(role, amountsOf(setting('qhjd_init', 'cleanMoney')));
  own.freeAt = now;
  return { fcd: 0 };
});

on(5107, (role, { all }) => {
  const { fights } = GunFight.of(role.world).battle;
  // `ids` serves to find the role's own fights and is not sent.
  const records = (list: typeof fights) => list.map(({ ids: _, ...record }) => record);
  return all ? { acvos: records(fights.slice(0, 30)) } : { mcvos: records(fights.filter(({ ids }) => ids.includes(role.id))) };
});

on(5111, ({ world }) => {
  const { last } = GunFight.of(world).battle;
  return last ? { c: last.winner, rvos: last.scores, krvos: last.kills } : {};
});

on(5112, (role, { id }) => {
  const own = GunFight.of(role.world).soldier(role.id);
  const row = table('qhjd_personalrank')[id];
  // An unknown id has no row and is refused like a score too low or a reward claimed before.
  must(row && own.score >= row.integralreach && !own.claimed.includes(row.id));
  own.claimed.push(row.id);
  return { psc: own.score, pw: own.claimed, ob: grant(role, amountsOf(row.reward)) };
});

on(5113, (role, { uid }) => {
  const { fight } = running(role);
  // A supply that has vanished and one that already has an `aid` get the same refusal.
  const event = fight.battle.supplies.find(({ uuid, aid }) => uuid === String(uid) && !aid) ?? refuse(IS_GONE);
  fight.take(role.id, event);
  return { e: { tid: event.tid } };
});

/**
 * `POST /gunFight`: `{ "phase": "open", "seconds": 600 }` begins a phase (notStart, prepare, open, close) after all those
 * between; `"supplies": true` lets some fall, `"crowd": true` fills every cell; `{ "player": "anna", "camp": 2 }` chooses a
 * player's camp, `"score"` what they have won.
 */
command('gunFight', (world, { phase, seconds, supplies, crowd, camp, score, ...who }) => {
  const fight = GunFight.of(world);
  // Players are looked up only when a camp or a score is given; a score of 0 counts as none.
  for (const role of camp || score ? meant(world, who) : []) {
    if (camp) {
      fight.leave(role.id);
      chosenCamps(world)[role.id] = camp;
      fight.soldier(role.id).camp = camp;
    }
    if (score) fight.soldier(role.id).score = score;
  }
  // The phase comes first, so supplies and crowd meet the one just begun.
  if (phase) fight.bring(PHASES[phase], seconds && seconds * SECOND);
  if (supplies) fight.drop();
  if (crowd) fight.crowd();
  fight.tellCamps();
});
