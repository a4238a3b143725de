/*
 * Runs the studies of legion members: players begin, cancel, shorten and finish them and help
 * those of their comrades, while invented members study and help along with them. A study is one
 * shared object whose `endsAt` moves forward or is compared with the clock, and a player's
 * finished study stays until the player collects its level. Levels, the pause after cancelling and
 * the day's helps are kept with the role's research. A clock shared by the world drives the
 * invented members, in legions of those who are playing.
 */
import { table } from '../../tables.ts';
import { type Amount, amountOf, grant, pay } from '../bag.ts';
import { onNewDay, watchClock } from '../clock.ts';
import { neighbour } from '../crowd.ts';
import { when } from '../events.ts';
import { on, push, refuse, type Role, SECOND, shared, type World } from '../game.ts';
import { attributesChanged } from '../heroes/heroes.ts';
import { chance, choose } from '../people.ts';
import { type Legion, legionById, legionOf, limit } from './legions.ts';
import { gainExp, ownLegion, rolesOf } from './membership.ts';
import {
  begin, canBeHelped, end, freeShare, help, helpable, helpsFor, mayStudy, ownStudy, researchOf, studies, type Study, studyBy, tellHelps,
} from './studies.ts';

const Refusal = { notPossible: 1001, usedUp: 1101, nobodyNeedsHelp: 1393 } as const;
/**
 * The number under which membership.ts registers contribution with the bag.
 */
const CONTRIBUTION = 4;
/** For each comrade helped: contribution to the helper, experience to the legion. */
const THANKS = { contribution: 10, exp: 1 } as const;
/** From one study that was cancelled to the next, in ms, and what of its cost comes back. */
const CANCELLED = { pause: 300_000, share: 0.5 } as const;
/** Invented members study, too: so many at once, one of them looked after every so often. */
const INVENTED = { most: 5, step: 20 * SECOND, studies: 0.3, helps: 0.5, highest: 8 } as const;

const row = (science: number) => table('legion_legionskill')[science] ?? refuse(Refusal.notPossible);
/**
 * A study whose time is up still counts until it is collected, so callers that need an unfinished
 * one compare `endsAt` themselves.
 */
const running = (role: Role): Study => studyBy(role.world, role.id) ?? refuse(Refusal.notPossible);

on(3742, (role) => {
  const legion = legionOf(role.world, role.id);
  // Comes before `helpsFor`, so that studies begun here can already be in the reply.
  if (legion) busy(role.world, legion);
  return { scm: researchOf(role).levels, svo: ownStudy(role), ...helpsFor(role) };
});

on(3743, (role, { sid }) => {
  const { world, id } = role;
  const legion = ownLegion(role);
  const { costitemplus, lvlimit } = row(sid);
  // A science never studied has level 0, so the first study is for level 1.
  const level = (researchOf(role).levels[sid] ?? 0) + 1;
  // One study at a time: a finished one that hasn't been collected blocks the next as well.
  if (studyBy(world, id) || level > lvlimit || !mayStudy(role, sid, level)) refuse(Refusal.notPossible);
  const { k, v } = amountOf(costitemplus);
  // The price grows with the level: at 200 a level, going from 2 to 3 costs 600.
  pay(role, [{ k, v: String(Number(v) * level) }]);
  begin(world, id, sid, level);
  tellHelps(world, legion, id);
  return { svo: ownStudy(role) };
});

on(3745, (role) => {
  const now = role.world.now();
  const research = researchOf(role);
  const study = running(role);
  // `cancelAt` is the moment from which cancelling is possible again. A study that is done can't
  // be cancelled for its refund, only collected.
  if (research.cancelAt > now || study.endsAt <= now) refuse(Refusal.notPossible);
  research.cancelAt = now + CANCELLED.pause;
  end(role.world, study);
  const { k, v } = amountOf(row(study.science).costitemplus);
  // Half of what was paid, rounded down: for level 3 at 200 a level that is 300 of 600. Time
  // bought with items isn't paid back.
  const back = Math.floor(Number(v) * study.level * CANCELLED.share);
  return { ccd: CANCELLED.pause, ob: back ? grant(role, [{ k, v: String(back) }]) : [] };
});

// --- shortening a study ---

on(3746, (role) => {
  const study = running(role);
  const free = freeShare(role);
  // Once for each study, marked on the study itself, so the next one has its free share again.
  if (study.isShortened || !free) refuse(Refusal.usedUp);
  study.isShortened = true;
  study.endsAt -= free;
  return { svo: ownStudy(role) };
});

/**
 * Serves both ways of speeding up; `costOf` decides whether the item itself or its price is paid.
 */
function useItems(role: Role, itemId: number, count: number, costOf: (price: string) => Amount) {
  const study = running(role);
  const item = Object.values(table('legion_skillspeeditem')).find(({ itemid }) => itemid === itemId) ?? refuse(Refusal.notPossible);
  // The count comes from the client. A negative one would turn the price round and lengthen the
  // study, and a fraction would buy part of an item.
  if (!Number.isInteger(count) || count < 1 || study.endsAt <= role.world.now()) refuse(Refusal.notPossible);
  const { k, v } = costOf(item.price);
  pay(role, [{ k, v: String(Number(v) * count) }]);
  // `speedup` is in seconds: three items of 600 bring the end 30 minutes nearer. The end may fall
  // into the past, which simply makes the study ready to collect.
  study.endsAt -= item.speedup * count * SECOND;
  return { svo: ownStudy(role) };
}

// Uses items the role owns, one for each count, whatever their price in the table.
on(3747, (role, { itemId, num }) => useItems(role, itemId, num, () => ({ k: itemId, v: '1' })));
on(3748, (role, { itemId, buyNum }) => useItems(role, itemId, buyNum, amountOf));

on(3749, (role) => {
  const study = running(role);
  const left = study.endsAt - role.world.now();
  // Too early, the client gets the milliseconds that are left and nothing changes.
  if (left > 0) return { t: left };
  const { levels } = researchOf(role);
  // The level is written before `attributesChanged`, which follows from it, and the study is ended
  // so that another can begin.
  levels[study.science] = study.level;
  end(role.world, study);
  attributesChanged(role);
  return { scm: levels };
});

// --- help ---

on(3750, helpsFor);

on(3751, (role, { hid }) => {
  const { world, id } = role;
  const legion = ownLegion(role);
  const research = researchOf(role);
  const left = limit('techgive') - research.helped;
  // With `hid` one study is meant, without it all that can be helped. If the limit is 20, 18 are
  // used and five need help, two are helped, for 20 contribution and 2 experience. `Math.max`
  // matters because a negative end would make `slice` count from the back.
  const wanted = helpable(role).filter((study) => canBeHelped(study, id) && (hid === undefined || study.hid === hid)).slice(0, Math.max(0, left));
  // Tells apart having no helps left today from having nobody to help.
  if (!wanted.length) refuse(left > 0 ? Refusal.nobodyNeedsHelp : Refusal.usedUp);
  for (const study of wanted) help(world, study, id);
  research.helped += wanted.length;
  gainExp(world, legion, wanted.length * THANKS.exp);
  tellHelps(world, legion, id);
  return { ...helpsFor(role), ob: grant(role, [{ k: CONTRIBUTION, v: String(wanted.length * THANKS.contribution) }]) };
});

/**
 * Pushed afresh when a day begins or a legion is left, as both change what the list may hold.
 */
const tellAgain = (role: Role) => push(role, 3759, helpsFor(role));
onNewDay(tellAgain);
when('legionLeft', tellAgain);
when('legionJoined', (role, { legion }) => {
  const joined = legionById(role.world, legion);
  if (!joined) return;
  // Fills up the studies first, so that the newcomer's list isn't empty for want of them.
  busy(role.world, joined);
  tellHelps(role.world, joined);
});

// --- invented members ---

const pace = shared('researchPace', () => ({ next: 0, step: 0 }));

// The clock is watched through a role, but the state belongs to the world, so more players don't
// make the steps come faster. Steps missed meanwhile aren't made up for.
watchClock(({ world }) => {
  const state = pace(world);
  if (state.next > world.now()) return;
  state.next = world.now() + INVENTED.step;
  state.step++;
  // Only invented members' studies end by themselves; a player's waits for 3749, which grants the
  // level.
  for (const study of studies(world)) if (neighbour(study.by) && study.endsAt <= world.now()) end(world, study);
  // The set keeps a legion with several players from living more than once in a step.
  for (const legion of new Set(world.playing().flatMap(({ id }) => legionOf(world, id) ?? []))) live(world, legion, state.step);
});

const inventedIn = ({ members }: Legion) => members.filter(({ id }) => neighbour(id)).map(({ id }) => id);
/**
 * Studies belong to people, not legions, so whoever changes legion takes theirs along.
 */
const studiesIn = (world: World, { members }: Legion) => studies(world).filter(({ by }) => members.some(({ id }) => id === by));

/** Some members are always in the middle of something. */
function busy(world: World, legion: Legion) {
  // Tops up to three, leaving the last two of five to `live`. With one study under way, `about`
  // runs through 1 and 2, which also makes the two choices differ.
  for (let about = studiesIn(world, legion).length; about < INVENTED.most - 2; about++) beginOne(world, legion, about, 0.7);
}

function beginOne(world: World, legion: Legion, about: number, share = 1) {
  // Only invented members without a study can begin one; with none free nothing happens.
  const free = inventedIn(legion).filter((id) => !studyBy(world, id));
  if (!free.length) return;
  const moment = world.now() / SECOND + about;
  // The level comes from chance: 0.5 gives 1 + 4 = 5.
  const study = begin(
    world, choose(free, moment, legion.id), choose(Object.values(table('legion_legionskill')), moment, about).id,
    1 + Math.floor(chance(moment, 3) * INVENTED.highest), share,
  );
  // Some help is there from the start: 0.5 with a limit of 10 takes the first five invented
  // members. Nobody helps themselves, so it may be one fewer.
  for (const id of inventedIn(legion).slice(0, Math.floor(chance(moment, 5) * limit('techhelp')))) if (id !== study.by) study.helpers.push(id);
}

function live(world: World, legion: Legion, step: number) {
  const all = studiesIn(world, legion);
  // At most five at once, counting players' studies too, and about three steps in ten begin one.
  const begins = all.length < INVENTED.most && chance(step, legion.id, 11) < INVENTED.studies;
  if (begins) beginOne(world, legion, step);
  // they help players sooner than each other
  for (const { id } of rolesOf(world, legion)) {
    const study = studyBy(world, id);
    // Skips players with no study or a finished one, and about half of the others in each step.
    if (!study || study.endsAt <= world.now() || chance(step, id, 13) > INVENTED.helps) continue;
    // Asked again in each step, as who can still help depends on the study at that moment.
    const helpers = inventedIn(legion).filter((one) => canBeHelped(study, one));
    if (helpers.length) help(world, study, choose(helpers, step, id));
  }
  if (begins) tellHelps(world, legion);
}
