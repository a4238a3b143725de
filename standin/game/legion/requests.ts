/*
 * Answers what players ask about legions: reading them, applying, founding, running and leaving. A
 * handler first finds the legion and checks the asker's job or standing, then limits and pauses,
 * and changes or charges something only after these checks. What changes lives in the legion and
 * in the role's own standing, mostly through the functions of membership.ts, which also tell the
 * other members. An asker who gets the change in the reply is left out of that push; where the
 * reply is bare, the push may carry it to them too.
 */
import { MessageType, Channel } from '../../../src/social/chat/ChatMessage.ts';
import { setting, table } from '../../tables.ts';
import { Kind } from '../heroes/appearance.ts';
import { amountOf, owned, pay } from '../bag.ts';
import { actorOf, sayToAll } from '../social/chat.ts';
import { MINUTE, on, push, refuse, type Role } from '../game.ts';
import { levels } from '../campaign/levels.ts';
import { personOf, personOfRole } from '../people.ts';
import { player } from '../player.ts';
import { own } from '../heroes/wardrobe.ts';
import { addLegion, allLegions, Job, leaderOf, type Legion, legionById, legionOf, limit, roomIn, today } from './legions.ts';
import {
  answerApplication, answerMember, applyRecord, discharge, dissolve, enlist, Gone, legionRecord, listRecord, ownLegion, ownStanding,
  rankedLegions, selfRecord, setJobs, tellLegion,
} from './membership.ts';

const Refusal = { notPossible: 1001, taken: 1003, forbidden: 1004, usedUp: 1101 } as const;
/**
 * Row of `open_system` whose `paper` is the number of campaign levels to pass before joining or
 * founding.
 */
const LEGION = 17;
/** Between two legions, and between two announcements. */
const PAUSE = { join: 10 * MINUTE, recruit: MINUTE } as const;
/**
 * Counts applications still open: a rejection takes one off the role's list, and joining any
 * legion empties it.
 */
const MOST_APPLICATIONS = 10;
const ACCEPT = 1;
const RECRUITING = 4;
/** The title of who has founded a legion. */
const FOUNDER = 1001;

/**
 * Columns of `legion_legionmember`; the row is the member's job.
 */
type Right = 'agree' | 'flag' | 'changename' | 'notice' | 'recruit';

/**
 * Refuses for an id that isn't in the legion, so a `tid` sent by a client needs no other check of
 * membership.
 */
const jobOf = ({ members }: Legion, id: number) => members.find((one) => one.id === id)?.job ?? refuse(Refusal.notPossible);
const mustLead = (role: Role, legion: Legion) => jobOf(legion, role.id) === Job.leader || refuse(Refusal.notPossible);

/** The role's legion, if its job there gives it that right. */
function ruled(role: Role, right: Right): Legion {
  // The result of `today` is handed on, since callers go on to read counts that hold for one day,
  // such as `recruits`.
  const legion = ownLegion(role);
  if (!table('legion_legionmember')[jobOf(legion, role.id)][right]) refuse(Refusal.notPossible);
  return today(role.world, legion);
}

function nameFor(role: Role, wanted: unknown) {
  const name = String(wanted ?? '').trim();
  // Spreading the name counts code points, so a character outside the basic plane counts once,
  // where `length` would say 2.
  if (!name || [...name].length > limit('legionNamelimit') || /[<>&]/.test(name)) refuse(Refusal.forbidden);
  // Compared exactly and with the role's own legion too, so renaming to the present name is
  // refused as taken.
  if (allLegions(role.world).some((one) => one.name === name)) refuse(Refusal.taken);
  return name;
}

on(3721, (role) => {
  const legion = legionOf(role.world, role.id);
  return { mvo: selfRecord(role), apl: ownStanding(role).applied, ...(legion && { lvo: legionRecord(role.world, legion) }) };
});

on(3730, (role) => ({ lvo: legionRecord(role.world, ownLegion(role)) }));

on(3722, ({ world }, { currPage, pageSize }) => {
  // Zero or no number gives 10 rows, and anything else is held between 1 and 50. With 23 legions
  // and 10 a page there are 3 pages; asking for page 5 gives page 3, which is rows 20 to 22.
  const size = Math.min(50, Math.max(1, Math.floor(pageSize) || 10));
  const ap = Math.ceil(allLegions(world).length / size);
  const cp = Math.min(ap, Math.max(1, Math.floor(currPage) || 1));
  // Places are given before the page is cut out, so they run on from one page to the next.
  const ll = rankedLegions(world).map(({ legion, power }, place) => listRecord(world, legion, place + 1, power));
  return { cp, ap, ll: ll.slice((cp - 1) * size, cp * size) };
});

on(3723, (role, { lid }) => {
  const { world, id } = role;
  const standing = ownStanding(role);
  const legion = legionById(world, lid) ?? refuse(Refusal.notPossible);
  if (legionOf(world, id) || levels(role).passed < table('open_system')[LEGION].paper) refuse(Refusal.notPossible);
  // Who has never left a legion has `leftAt` 0 and doesn't wait. Leaving 3.5 minutes ago leaves
  // 6.5 of the 10, told as 7 whole minutes.
  const wait = standing.leftAt && standing.leftAt + PAUSE.join - world.now();
  if (wait > 0) return { jcd: Math.ceil(wait / MINUTE) };
  // An open legion takes the role at once, without an application; an open one that is full falls
  // through to the waiting list.
  if (legion.isOpen && roomIn(legion) > 0) return enlist(world, legion, id);
  // Applying again to the same legion changes nothing and just returns the list.
  if (!standing.applied.includes(legion.id)) {
    if (standing.applied.length >= MOST_APPLICATIONS) refuse(Refusal.usedUp);
    // An application is noted twice, with the role and with the legion. Both must be written
    // together, because `answerApplication` and `enlist` clear both.
    standing.applied.push(legion.id);
    legion.applicants.push({ id, at: world.now() });
    tellLegion(world, legion, { al: legion.applicants.map((one) => applyRecord(world, one.id)) });
  }
  return { apl: standing.applied };
});

on(3724, (role, { name }) => {
  const { world, id } = role;
  if (legionOf(world, id) || levels(role).passed < table('open_system')[LEGION].paper) refuse(Refusal.notPossible);
  if (player(role).vip < limit('legionVip')) refuse(Refusal.notPossible);
  const chosen = nameFor(role, name);
  // Paid after the name and the conditions have passed, and before the legion exists, so a refusal
  // up to here leaves no legion behind.
  pay(role, [amountOf(String(setting('legion_init', 'legionCost')))]);
  // The founder has to join as leader: the record that `enlist` returns already looks up the
  // leader's name.
  const body = enlist(world, addLegion(world, chosen), id, Job.leader);
  own(role, Kind.title, FOUNDER);
  return body;
});

on(3725, (role, { newName }) => {
  const legion = ruled(role, 'changename');
  const name = nameFor(role, newName);
  const [card, cost] = ['renameItem', 'legionRename'].map((key) => amountOf(String(setting('legion_init', key))));
  // One rename card, or as many as the setting asks, goes first; only who holds fewer pays the
  // price instead.
  pay(role, [Number(owned(role, card.k)) >= Number(card.v) ? card : cost]);
  legion.name = name;
  return answerMember(role, legion, { n: name });
});

on(3726, (role, { note }) => {
  const legion = ruled(role, 'notice');
  const text = String(note ?? '');
  const isPrepared = String(setting('legion_init', 'bannerDes')).split(';').includes(text);
  // Prepared texts, separated by semicolons in the setting, and the present notice are allowed at
  // any level. Words of one's own need level `bannerLv`. The length limit holds for all of them.
  const mayWrite = isPrepared || text === legion.notice || legion.level >= limit('bannerLv');
  if (!mayWrite || [...text].length > limit('bannerLimit')) refuse(Refusal.notPossible);
  legion.notice = text;
  return answerMember(role, legion, { note: text });
});

on(3727, (role) => {
  const { world } = role;
  const legion = ruled(role, 'recruit');
  // The pause belongs to the legion, so officers share it. After 20.5 seconds, 39.5 are left and
  // `icd` is 40; unlike `jcd`, it counts seconds.
  const wait = legion.recruitedAt + PAUSE.recruit - world.now();
  if (wait > 0) return { icd: Math.ceil(wait / 1000) };
  if (legion.recruits >= limit('recruitLimit')) refuse(Refusal.usedUp);
  legion.recruits++;
  legion.recruitedAt = world.now();
  tellLegion(world, legion, { lrn: legion.recruits });
  sayToAll(world, {
    c: Channel.world, t: MessageType.shared, s: role.id, sAct: actorOf(personOfRole(role)), temp: RECRUITING, f: [legion.name], q: [0],
    share: { lid: legion.id },
  });
  return { suc: true };
});

on(3728, (role, { tid, opt }) => {
  const { world } = role;
  const legion = ruled(role, 'agree');
  // Without `tid` all applicants are meant. The ids are a list of their own, as each answer
  // replaces `legion.applicants`.
  const ids = legion.applicants.map(({ id }) => id).filter((id) => tid === undefined || id === tid);
  if (!ids.length) refuse(Refusal.notPossible);
  // Accepting goes in order of application as far as there is room: with three waiting and two
  // places, the third goes on waiting. Rejecting needs no room.
  const answered = opt === ACCEPT ? ids.slice(0, Math.max(0, roomIn(legion))) : ids;
  if (!answered.length) refuse(Refusal.notPossible);
  for (const id of answered) answerApplication(world, legion, id, opt === ACCEPT);
  return { suc: true };
});

on(3729, (role, { opt }) => {
  const legion = ruled(role, 'agree');
  // Concerns later requests only; who is already waiting still needs an answer.
  legion.isOpen = Boolean(opt);
  return answerMember(role, legion, { auto: legion.isOpen ? 1 : 0 });
});

on(3731, (role) => {
  const legion = ownLegion(role);
  mustLead(role, legion);
  dissolve(role.world, legion, role.id);
  return {};
});

on(3732, (role, { tid, posId }) => {
  const legion = ownLegion(role);
  mustLead(role, legion);
  const before = jobOf(legion, tid);
  const deputies = legion.members.filter(({ job }) => job === Job.deputy).length;
  // `posId` comes from the client and must be one of the jobs. Nobody changes their own job here,
  // so a leader steps down only by naming another.
  const isPossible = tid !== role.id && before !== posId && Object.values<number>(Job).includes(posId);
  if (!isPossible || (posId === Job.deputy && deputies >= limit('subLeader'))) refuse(Refusal.notPossible);
  // Both changes go into one call, so the legion has one leader before and after.
  const jobs = { [tid]: posId, ...(posId === Job.leader && { [role.id]: Job.member }) };
  return answerMember(role, legion, setJobs(role.world, legion, jobs));
});

on(3733, (role, { tid }) => {
  const legion = today(role.world, ownLegion(role));
  // Lower numbers are higher jobs. Only ordinary members can be dismissed, so a deputy has to be
  // made one first.
  const isAbove = jobOf(legion, role.id) < Job.member && jobOf(legion, tid) === Job.member;
  if (!isAbove) refuse(Refusal.notPossible);
  if (legion.kicks >= limit('kickLimit')) refuse(Refusal.usedUp);
  // Counted before `discharge`, which puts `kicks` into what everybody is told.
  legion.kicks++;
  const lvo = discharge(role.world, legion, tid, role.id);
  const other = role.world.find(tid);
  // No longer among the members, the dismissed player isn't reached by the push to the legion and
  // is told separately.
  if (other) push(other, 3736, { lvo: { lid: Gone.thrownOut } });
  return { lvo };
});

on(3734, (role) => {
  const { world } = role;
  const legion = ownLegion(role);
  const leader = leaderOf(legion);
  // The setting is in seconds, `away` in milliseconds.
  const isGone = personOf(world, leader.id)!.away >= limit('antiLeader') * 1000;
  if (leader.id === role.id || !isGone) refuse(Refusal.notPossible);
  // The successor is who has given most, not who asks. The asker is a member other than the
  // leader, so there is at least one candidate.
  const [next] = legion.members.filter((one) => one !== leader).sort((a, b) => b.given - a.given);
  tellLegion(world, legion, setJobs(world, legion, { [leader.id]: Job.member, [next.id]: Job.leader }));
  return {};
});

on(3735, (role) => {
  const legion = ownLegion(role);
  // A leader has to hand over or dissolve the legion, otherwise it would be left without one.
  if (jobOf(legion, role.id) === Job.leader) refuse(Refusal.notPossible);
  discharge(role.world, legion, role.id, role.id);
  return {};
});

on(3758, (role, { fid }) => {
  const legion = ruled(role, 'flag');
  if (!legion.flags[fid]) refuse(Refusal.notPossible);
  // One piece is worn at each position: with 5 at position 1, putting on 8 of the same position
  // leaves 8. A new object is made because `listRecord` hands out `worn` itself.
  legion.worn = { ...legion.worn, [table('legion_flag')[fid].position]: fid };
  tellLegion(role.world, legion, { pf: legion.worn });
  return {};
});
