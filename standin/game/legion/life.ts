import { onNewDay, watchClock } from '../clock.ts';
import { command, meant } from '../commands.ts';
import { isRetired, neighbour, neighbours } from '../crowd.ts';
import { DAY, part, push, refuse, type Role, SECOND, shared, type World } from '../game.ts';
import { sendMail } from '../social/mail.ts';
import { chance, choose, personOf } from '../people.ts';
import { veteran } from '../veteran.ts';
import { renewFlags } from './flags.ts';
import { allLegions, Job, leaderOf, type Legion, legionById, legionOf, limit, type Member, roomIn, today } from './legions.ts';
import {
  answerApplication, applyRecord, discharge, dissolve, enlist, gainExp, Gone, ownLegion, rolesOf, setJobs, tellLegion,
} from './membership.ts';

// What the invented members of legions do while somebody plays: they come and go, give, and decide.

const STEP = 15 * SECOND;
/** Steps from one newcomer, and from one who goes, to the next. */
const PACE = { comes: 16, goes: 400 } as const;
/** An application is read after so long; when a player could answer it, after so much longer. */
const READING = { least: 8 * SECOND, more: 30 * SECOND, players: 600 * SECOND } as const;
const MOST_WAITING = 8;
const WELCOME = 0.88;
/** What a member gives a day, and what their legion gains by it. */
const GIFT = { given: 300, exp: 30 } as const;
/** A player can become deputy after so long; one who is away for so long has to go. */
const PROMOTED_AFTER = DAY;
const FORGOTTEN_AFTER = 7 * DAY;
const UNKNOWN = 1001;
/** The legion that players of long standing belong to. */
const VETERANS_PLACE = 3;
const FAREWELL = { t: '军团通知', c: '由于长期没有上线，你已被移出军团。欢迎随时回来！' };

const life = shared('legionLife', (world) => ({ next: world.now() + STEP, steps: 0 }));
const lastSeen = part('legionSeen', () => ({ at: 0 }));

const isInvented = ({ id }: { id: number }) => neighbour(id) !== undefined;

watchClock((role) => {
  const { world } = role;
  letGo(role);
  const state = life(world);
  if (state.next > world.now()) return;
  state.next = world.now() + STEP;
  state.steps++;
  for (const legion of allLegions(world)) if (legion.applicants.length || rolesOf(world, legion).length) live(world, legion, state.steps);
});

// announcements and dismissals of the day before count no more
onNewDay((role) => {
  const legion = legionOf(role.world, role.id);
  if (!legion) return;
  const { recruits, kicks } = today(role.world, legion);
  push(role, 3736, { lvo: { lrn: recruits, lkn: kicks } });
});

/** Invented leaders don't wait for ever for who doesn't come any more. */
function letGo(role: Role) {
  const { world, id } = role;
  const seen = lastSeen(role);
  const away = seen.at && world.now() - seen.at;
  seen.at = world.now();
  const legion = away > FORGOTTEN_AFTER && !world.playing().includes(role) ? legionOf(world, id) : undefined;
  if (!legion || !isInvented(leaderOf(legion))) return;
  discharge(world, legion, id);
  sendMail(role, FAREWELL);
}

function live(world: World, legion: Legion, step: number) {
  const now = world.now();
  answerApplicants(world, legion);
  const comes = chance(step, legion.id, 1) * PACE.comes < 1;
  if (comes && roomIn(legion) > 0 && legion.applicants.length < MOST_WAITING) apply(world, legion, step);
  const ordinary = legion.members.filter((one) => one.job === Job.member && isInvented(one));
  if (chance(step, legion.id, 2) * PACE.goes < 1 && ordinary.length > MOST_WAITING) {
    discharge(world, legion, choose(ordinary, step, legion.id).id);
  }
  for (const member of legion.members.filter(isInvented)) {
    if (chance(step, member.id) * DAY > STEP || personOf(world, member.id)!.away) continue;
    member.given += GIFT.given;
    gainExp(world, legion, GIFT.exp);
  }
  promote(world, legion, now);
  renewFlags(world, legion);
}

/** Somebody without a legion would like to join. */
export function apply(world: World, legion: Legion, about: number) {
  const free = neighbours().filter((one) => !isRetired(one) && !legionOf(world, one.id) && !legion.applicants.some(({ id }) => id === one.id));
  if (!free.length) return;
  const { id } = choose(free, about, legion.id);
  if (legion.isOpen) {
    enlist(world, legion, id);
    return;
  }
  legion.applicants.push({ id, at: world.now() });
  tellLegion(world, legion, { al: legion.applicants.map((one) => applyRecord(world, one.id)) });
}

/** Officers who are invented answer, but leave players who may do so themselves their time. */
function answerApplicants(world: World, legion: Legion) {
  const officers = legion.members.filter(({ job }) => job !== Job.member);
  if (!officers.some(isInvented)) return;
  const isPlayers = officers.some((one) => !isInvented(one));
  for (const { id, at } of [...legion.applicants]) {
    const wait = READING.least + READING.more * chance(id, at / SECOND) + (isPlayers ? READING.players : 0);
    if (at + wait <= world.now() && roomIn(legion) > 0) answerApplication(world, legion, id, chance(id, legion.id) < WELCOME);
  }
}

/** The player who gives more than most becomes deputy; if need be in place of one who gives less. */
function promote(world: World, legion: Legion, now: number) {
  const { members } = legion;
  if (!isInvented(leaderOf(legion))) return;
  const byGifts = members.toSorted((a, b) => b.given - a.given);
  const isWorthy = (one: Member) => one.job === Job.member && !isInvented(one) && now - one.since > PROMOTED_AFTER;
  const best = byGifts.slice(0, Math.ceil(members.length / 2)).find(isWorthy);
  const deputies = byGifts.filter(({ job }) => job === Job.deputy);
  const isFull = deputies.length >= limit('subLeader');
  const weakest = isFull ? deputies.findLast((one) => isInvented(one) && one.given < (best?.given ?? 0)) : undefined;
  if (!best || (isFull && !weakest)) return;
  tellLegion(world, legion, setJobs(world, legion, { [best.id]: Job.deputy, ...(weakest && { [weakest.id]: Job.member }) }));
}

// who has played for months leads a legion, in which some would like to join
veteran('legionSeen', ({ world, id }) => {
  if (!legionOf(world, id)) {
    const legion = allLegions(world)[VETERANS_PLACE];
    const leader = leaderOf(legion);
    const leads = isInvented(leader);
    if (leads) leader.job = Job.member;
    legion.members.push({ id, job: leads ? Job.leader : Job.member, given: 5200, since: world.now() });
    for (const about of leads ? [1, 2, 3, 4, 5] : []) apply(world, legion, about);
  }
  return {};
});

/** What `POST /legion` can do with a player: `{ "player": "anna", "do": "join", "legion": 3 }`. */
const ORDERS: Record<string, (role: Role, body: any) => void> = {
  join(role, { legion = 1 }) {
    const { world, id } = role;
    if (legionOf(world, id)) ORDERS.kick(role, {});
    push(role, 3736, enlist(world, legionById(world, legion)!, id));
  },
  kick(role) {
    const { world, id } = role;
    const legion = ownLegion(role);
    const heir = legion.members.find((one) => one.id !== id);
    if (!heir) {
      dissolve(world, legion);
      return;
    }
    if (leaderOf(legion).id === id) tellLegion(world, legion, setJobs(world, legion, { [heir.id]: Job.leader }));
    discharge(world, legion, id);
    push(role, 3736, { lvo: { lid: Gone.thrownOut } });
  },
  dissolve: (role) => dissolve(role.world, ownLegion(role)),
  job(role, { job = Job.leader }) {
    const legion = ownLegion(role);
    const leader = leaderOf(legion);
    const jobs = { ...(job === Job.leader && { [leader.id]: Job.member }), [role.id]: job };
    tellLegion(role.world, legion, setJobs(role.world, legion, jobs));
  },
  applicants(role, { count = 3 }) {
    for (let about = 0; about < count; about++) apply(role.world, ownLegion(role), role.world.now() / SECOND + about);
  },
  exp: (role, { exp = 1000 }) => gainExp(role.world, ownLegion(role), exp),
};

command('legion', (world, body) => {
  for (const role of meant(world, body)) (ORDERS[body.do] ?? refuse(UNKNOWN))(role, body);
});
