import type {
  LegionApplyRecord, LegionDelta, LegionListRecord, LegionMemberRecord, LegionRecord, LegionSelfRecord,
} from '../../../src/legion/LegionRecord.ts';
import type { Answered, Opcode } from '../../../src/framework/network/Protocol.ts';
import { table } from '../../tables.ts';
import { kind } from '../bag.ts';
import { tell } from '../events.ts';
import { part, push, refuse, type Role, SECOND, type World } from '../game.ts';
import { attributesChanged } from '../heroes/heroes.ts';
import { type Person, personOf } from '../people.ts';
import { ranking } from '../pvp/rankings.ts';
import { shopCondition } from '../inventory/shops.ts';
import { veteran } from '../veteran.ts';
import { FOR_EVER } from './flagPieces.ts';
import { allLegions, Job, leaderOf, type Legion, legionOf, type Member, removeLegion, serverOf, today } from './legions.ts';

declare global {
  interface Happenings {
    /** The role has become a member; it is one no more. */
    legionJoined: { legion: number };
    legionLeft: { legion: number };
  }
}

const NOT_POSSIBLE = 1001;
const CONTRIBUTION = 4;
/** What a member is told who has lost the legion. */
export const Gone = { thrownOut: 0, dissolved: -1 } as const;

/** What a role keeps whatever its legion: contribution to spend, when it left the last one, and where it has applied. */
export const ownStanding = part('legionStanding', () => ({ contribution: 0, leftAt: 0, applied: [] as number[] }));
veteran('legionStanding', () => ({ contribution: 8600 }));

// --- what clients get ---

/** The role's legion, or a refusal. */
export const ownLegion = (role: Role): Legion => legionOf(role.world, role.id) ?? refuse(NOT_POSSIBLE);

const personIn = (world: World, id: number): Person => personOf(world, id)!;

export const memberRecord = (world: World, { id, job, given }: Member): LegionMemberRecord => {
  const { name, level, head, power, away, looks } = personIn(world, id);
  return { id, n: name, lv: level, ic: head, s: power, ct: given, t: away, job, so: looks };
};

export const applyRecord = (world: World, id: number): LegionApplyRecord => {
  const { name, level, head, power, away, looks } = personIn(world, id);
  return { id, n: name, lv: level, s: power, t: away, so: { ...looks, 2: head } };
};

export const powerOfLegion = (world: World, { members }: Legion) =>
  members.reduce((sum, { id }) => sum + personIn(world, id).power, 0);

/** All legions, the strongest first. */
export const rankedLegions = (world: World) => allLegions(world)
  .map((legion) => ({ legion, power: powerOfLegion(world, legion) }))
  .sort((a, b) => b.power - a.power || a.legion.id - b.legion.id);

/** A legion as everybody may see it. */
export const listRecord = (world: World, legion: Legion, r: number, s: number): LegionListRecord => {
  const { id, name, level, members, worn } = legion;
  return { lid: id, n: name, lv: level, mss: members.length, ln: personIn(world, leaderOf(legion).id).name, r, s, pf: worn };
};

/** The pieces of the flag, with the seconds that are left of those that run out. */
export const flagTimes = (world: World, { flags }: Legion) => Object.fromEntries(Object.entries(flags).map(([id, end]) =>
  [id, end === FOR_EVER ? FOR_EVER : Math.max(1, Math.ceil((end - world.now()) / SECOND))]));

/** All that a member sees of the legion. */
export function legionRecord(world: World, legion: Legion): LegionRecord {
  const { id, exp, notice, recruits, kicks, isOpen, applicants, members } = today(world, legion);
  const ranked = rankedLegions(world);
  const place = ranked.findIndex((one) => one.legion === legion);
  return {
    ...listRecord(world, legion, place + 1, ranked[place].power), lid: id, exp, note: notice, lrn: recruits, lkn: kicks,
    fs: flagTimes(world, legion), auto: isOpen ? 1 : 0, al: applicants.map((one) => applyRecord(world, one.id)),
    ms: members.map((one) => memberRecord(world, one)),
  };
}

/** How the role stands in its legion; without one, what it can still spend. */
export function selfRecord(role: Role): LegionSelfRecord {
  const member = legionOf(role.world, role.id)?.members.find(({ id }) => id === role.id);
  return { c: String(ownStanding(role).contribution), ...(member && { job: member.job, ct: String(member.given) }) };
}

// --- telling the members ---

/** The members who really play on these servers, whether they are there or not. */
export const rolesOf = (world: World, { members }: Legion): Role[] => members.flatMap(({ id }) => world.find(id) ?? []);

/** Pushes to all members who play, but for one who hears it otherwise. */
export function pushToLegion<Code extends Opcode>(world: World, legion: Legion, opcode: Code, body: Answered<Code>, except?: number) {
  for (const role of rolesOf(world, legion)) if (role.id !== except) push(role, opcode, body);
}

/** Tells all members what has changed in their legion. */
export const tellLegion = (world: World, legion: Legion, delta: LegionDelta, except?: number) =>
  pushToLegion(world, legion, 3736, { lvo: delta }, except);

/** The same for a change that a member has asked for: their own share comes with the reply. */
export function answerMember(role: Role, legion: Legion, lvo: LegionDelta) {
  tellLegion(role.world, legion, lvo, role.id);
  return { lvo };
}

export const tellSelf = (role: Role) => push(role, 3737, { mvo: selfRecord(role) });

// --- coming and going ---

/** Somebody becomes a member. The body tells the newcomer; who hasn't asked for it just now gets it by push. */
export function enlist(world: World, legion: Legion, id: number, job: number = Job.member) {
  for (const other of allLegions(world)) withdraw(world, other, id);
  legion.members.push({ id, job, given: 0, since: world.now() });
  const role = world.find(id);
  tellLegion(world, legion, { ams: [memberRecord(world, legion.members.at(-1)!)], mss: legion.members.length }, id);
  if (!role) return {};
  ownStanding(role).applied = [];
  attributesChanged(role);
  tell(role, 'legionJoined', { legion: legion.id });
  return { mvo: selfRecord(role), apl: [], lvo: legionRecord(world, legion) };
}

/** Takes back or answers an application: who may answer them sees it go. */
export function withdraw(world: World, legion: Legion, id: number) {
  if (!legion.applicants.some((one) => one.id === id)) return;
  legion.applicants = legion.applicants.filter((one) => one.id !== id);
  tellLegion(world, legion, { apid: [id] });
}

/** Somebody is a member no more. What the others are told comes back. */
export function discharge(world: World, legion: Legion, id: number, except?: number): LegionDelta {
  legion.members = legion.members.filter((one) => one.id !== id);
  const delta = { rid: id, mss: legion.members.length, lkn: legion.kicks };
  tellLegion(world, legion, delta, except);
  const role = world.find(id);
  if (role) hasLeft(role, legion);
  return delta;
}

function hasLeft(role: Role, { id }: Legion) {
  ownStanding(role).leftAt = role.world.now();
  attributesChanged(role);
  tell(role, 'legionLeft', { legion: id });
}

/** The legion is gone. All members but the one who asked for it hear so. */
export function dissolve(world: World, legion: Legion, except?: number) {
  for (const { id } of [...legion.applicants]) answerApplication(world, legion, id, false);
  removeLegion(world, legion);
  for (const role of rolesOf(world, legion)) {
    hasLeft(role, legion);
    if (role.id !== except) push(role, 3736, { lvo: { lid: Gone.dissolved } });
  }
}

/** An applicant is a member now, or free to go elsewhere; who plays sees so at once. */
export function answerApplication(world: World, legion: Legion, id: number, isWelcome: boolean) {
  const role = world.find(id);
  if (isWelcome) {
    const body = enlist(world, legion, id);
    if (role) push(role, 3736, body);
    return;
  }
  withdraw(world, legion, id);
  if (!role) return;
  const standing = ownStanding(role);
  standing.applied = standing.applied.filter((lid) => lid !== legion.id);
  push(role, 3738, { rapl: [legion.id] });
}

/** New jobs, by member: those concerned learn what they may do now. */
export function setJobs(world: World, legion: Legion, jobs: Readonly<Record<number, number>>): LegionDelta {
  for (const member of legion.members) member.job = jobs[member.id] ?? member.job;
  for (const id of Object.keys(jobs)) {
    const role = world.find(Number(id));
    if (role) tellSelf(role);
  }
  return {
    cms: Object.entries(jobs).map(([id, job]) => ({ id: Number(id), job })), ln: personIn(world, leaderOf(legion).id).name,
  };
}

// --- contribution ---

/** The legion gains experience, and with enough of it a level. */
export function gainExp(world: World, legion: Legion, exp: number) {
  const levels = table('legion_legionlevel');
  legion.exp += exp;
  while (levels[legion.level + 1] && legion.exp >= levels[legion.level].levelexp) {
    legion.exp -= levels[legion.level].levelexp;
    legion.level++;
  }
  tellLegion(world, legion, { exp: legion.exp, lv: legion.level });
}

// contribution doesn't lie in the bag, and stays with who changes legions
kind({
  from: CONTRIBUTION,
  to: CONTRIBUTION,
  give(role, _id, count) {
    ownStanding(role).contribution += count;
    const legion = legionOf(role.world, role.id);
    const member = legion?.members.find(({ id }) => id === role.id);
    if (!legion || !member) return;
    member.given += count;
    tellLegion(role.world, legion, { cms: [{ id: role.id, ct: member.given }] });
  },
  held: (role) => ownStanding(role).contribution,
  take: (role, _id, count) => void (ownStanding(role).contribution -= count),
  given: tellSelf,
});

shopCondition(103, ({ world, id }, level) => (legionOf(world, id)?.level ?? 0) >= level);

/** A ranking of legions: opcode 3351 answers for its type. Who has 0 isn't in it. */
export const legionRanking = (type: number, valueOf: (legion: Legion, world: World) => number | string) => ranking(type, {
  entries({ world, id }) {
    return {
      own: legionOf(world, id)?.id,
      all: allLegions(world).map((legion) => ({
        i: legion.id, n: legion.name, v: valueOf(legion, world), fg: legion.worn, srv: serverOf(world, legion),
      })),
    };
  },
});
