/*
 * Keeps who a role is friends with, who has asked whom, who is blocked and which gifts went round
 * today, and answers the client's requests about it. Nearly everything works on one stored part
 * per role, read through `friends`, or through `today` where gifts matter. A link between two
 * roles is changed on both sides at once by `befriend` and `endFriendship`, which call themselves
 * for the other side. Requests and gifts reach a role through `receive` and `bringGift`, whoever
 * sends them. Invented players act only through the clock handler near the end, which accepts,
 * asks and gives on their behalf.
 */
import type { FriendRecord } from '../../../src/social/friends/FriendModel.ts';
import { setting, table } from '../../tables.ts';
import { type Amount, grant } from '../bag.ts';
import { onNewDay, watchClock } from '../clock.ts';
import { neighbour, neighbours } from '../crowd.ts';
import { tell } from '../events.ts';
import { daily, dayOf, on, part, push, refuse, type Role, SECOND } from '../game.ts';
import { chance, choose, type Person, personOf, personOfRole } from '../people.ts';
import { player } from '../player.ts';
import { veteran } from '../veteran.ts';

/**
 * `befriended` is told once for each role that gains a friend, so two roles who become friends
 * cause two events; chat.ts listens and compares ids to write one message only.
 */
declare global {
  interface Happenings {
    befriended: { id: number };
    giftSent: { count: number };
  }
}

const Refusal = {
  notPossible: 1001, usedUp: 1101, nothingToTake: 1211, allGiven: 1212, noFriends: 1213, asked: 1214, befriended: 1215, noRequests: 1216,
};
/**
 * As `tid` it means everybody on the list concerned: requests, friends without a gift today, or
 * waiting gifts.
 */
const ALL = -1;
const ACCEPT = 1;
/** How somebody stands to the player in searches. */
const Standing = { free: 1, asked: 2, friend: 3 } as const;
const GIFT: Amount = { k: 1001, v: 2 };
const SUGGESTED = 8;
/** Invented players send requests and gifts, and accept the player's, in such steps. */
const PACE = { request: [240, 600], gift: [60, 180], accept: [8, 40] } as const;
const MOST_WAITING = 6;

export const friends = part('friends', ({ world }) => ({
  day: 0,
  friends: [] as number[],
  asked: [] as { id: number; at: number }[],
  requests: [] as number[],
  black: [] as number[],
  /** Today: who was given a gift, and gifts that came: 0 waits, 1 is taken. */
  given: [] as number[],
  gifts: {} as Record<number, number>,
  nextRequest: world.now() + 90 * SECOND,
  nextGift: world.now() + 30 * SECOND,
}));
/**
 * The same part, but with `given` and `gifts` emptied for a new day. Code that reads either of
 * them goes through here, or it could see yesterday's entries.
 */
const today = daily(friends, () => ({ given: [], gifts: {} }));

const limit = (name: string) => Number(setting('social_init', name));
const mostFriends = (role: Role) => limit('friendNum') + Number(table('vip_level')[player(role).vip]?.friendnum ?? 0);

/** Whether the role doesn't want to hear of somebody. */
export const isBlocked = (role: Role, id: number | undefined) => id !== undefined && friends(role).black.includes(id);

/** Whether somebody is among the role's friends. */
export const areFriends = (role: Role, id: number) => friends(role).friends.includes(id);

const recordOf = ({ id, name, head, level, legion, power, away }: Person): FriendRecord =>
  ({ id, n: name, h: head, lv: level, ln: legion, s: power, lo: away });

/**
 * Ids that no person is found for drop out, so the result can be shorter than `ids`.
 */
const recordsOf = (role: Role, ids: readonly number[]) => ids.flatMap((id) => {
  const person = personOf(role.world, id);
  return person ? [recordOf(person)] : [];
});

/**
 * Only taken gifts count against the limit. With gifts { 5: 1, 6: 0 } one is used up, and the
 * waiting 0 costs nothing yet.
 */
const giftsLeft = (gifts: Record<string, number>) => limit('dailyLimit') - Object.values(gifts).filter(Boolean).length;

function flags(role: Role) {
  const { friends: list, requests, given, gifts } = today(role);
  return {
    // more than a day's share waits until tomorrow
    ha: requests.length ? 1 : 0, hg: Object.values(gifts).includes(0) && giftsLeft(gifts) > 0 ? 1 : 0,
    hs: list.some((id) => !given.includes(id)) ? 1 : 0,
  };
}

function standingOf(role: Role, id: number) {
  const { friends: list, asked } = friends(role);
  if (list.includes(id)) return Standing.friend;
  return asked.some((request) => request.id === id) ? Standing.asked : Standing.free;
}

const found = (role: Role, people: readonly Person[]) =>
  people.map((person) => ({ ...recordOf(person), k: standingOf(role, person.id) }));

function stateOf(role: Role) {
  const { friends: list, requests, black, given, gifts } = today(role);
  return {
    f: recordsOf(role, list), a: recordsOf(role, requests), b: recordsOf(role, black), s: given, g: gifts, ...flags(role),
  };
}

const without = (list: readonly number[], id: number) => list.filter((other) => other !== id);

/** Both become friends, and each is told if playing. */
function befriend(role: Role, id: number, isReply: boolean) {
  const data = friends(role);
  // The friend is entered before the other side is looked at. The nested call then finds this
  // role's list already holding its own id and stops there; in the other order the two calls would
  // go on for ever.
  data.friends.push(id);
  data.asked = data.asked.filter((request) => request.id !== id);
  data.requests = without(data.requests, id);
  const other = role.world.find(id);
  if (other && !friends(other).friends.includes(role.id)) befriend(other, role.id, false);
  if (!isReply) push(role, 3921, { nf: recordsOf(role, [id]), ra: [id], ...flags(role) });
  tell(role, 'befriended', { id });
}

on(3933, stateOf);
on(3922, (role) => {
  const { f, g, s, hg, hs } = stateOf(role);
  return { f, g, s, hg, hs };
});
on(3930, (role) => {
  const { a, ha } = stateOf(role);
  return { a, ha };
});

on(3923, (role, { tid, ac }) => {
  const data = friends(role);
  const ids = tid === ALL ? [...data.requests] : data.requests.filter((id) => id === tid);
  if (!ids.length) refuse(Refusal.noRequests);
  // Only a role can be full; an invented player has no friend list here and so never is.
  const isFull = (id: number) => {
    const other = role.world.find(id);
    return other !== undefined && friends(other).friends.length >= mostFriends(other);
  };
  // Accepts in list order as far as there is room. With room for 30, 28 friends and five requests,
  // the first two are accepted and three stay in `requests`. The lower bound of 0 matters, since a
  // negative end would make `slice` count from the back.
  const accepted = ac === ACCEPT ? ids.filter((id) => !isFull(id)).slice(0, Math.max(0, mostFriends(role) - data.friends.length)) : [];
  // As a reply, nothing is pushed to the role: the new friends are in the answer as `nf`. The
  // other side still gets its push.
  for (const id of accepted) befriend(role, id, true);
  if (ac !== ACCEPT) data.requests = data.requests.filter((id) => !ids.includes(id));
  const { ha, hs } = flags(role);
  return {
    ra: ac === ACCEPT ? accepted : ids, nf: recordsOf(role, accepted), ha, hs, ...(ac === ACCEPT && ids.every(isFull) && { mg: 1 }),
  };
});

on(3924, (role, { tids }) => {
  const { world } = role;
  const data = friends(role);
  const others = String(tids).split(',').map(Number).filter((id) => id !== role.id && personOf(world, id));
  const ids = others.filter((id) => standingOf(role, id) === Standing.free);
  if (!others.length) refuse(Refusal.notPossible);
  // One pending request among the ids is enough for `asked`; `befriended` is left for when all of
  // them are friends already.
  if (!ids.length) refuse(others.some((id) => standingOf(role, id) === Standing.asked) ? Refusal.asked : Refusal.befriended);
  for (const id of ids) {
    const [least, more] = PACE.accept;
    // The time is used only for invented players, who accept after 8 to 48 seconds. A role finds
    // the request in its own list and answers with 3923.
    data.asked.push({ id, at: world.now() + (least + more * chance(id)) * SECOND });
    const other = world.find(id);
    if (other && !isBlocked(other, role.id)) receive(other, personOfRole(role));
  }
  return { as: Object.fromEntries(ids.map((id) => [id, Standing.asked])) };
});

/** Somebody would like to be the role's friend. */
function receive(role: Role, from: Person) {
  const { requests } = friends(role);
  // Dropped without a word to the sender, whose own `asked` entry stays.
  if (requests.includes(from.id) || requests.length >= limit('apply')) return;
  requests.push(from.id);
  push(role, 3921, { na: recordOf(from), ha: 1 });
}

on(3925, (role, { tid }) => {
  const data = friends(role);
  if (!data.friends.includes(tid)) refuse(Refusal.notPossible);
  endFriendship(role, tid);
  const { hg, hs } = flags(role);
  return { rf: [tid], hg, hs };
});

/** They are friends no more, on both sides. */
function endFriendship(role: Role, id: number) {
  const data = today(role);
  // Removed here first, so that the nested call for the other side finds nothing left to undo and
  // returns.
  data.friends = without(data.friends, id);
  delete data.gifts[id];
  const other = role.world.find(id);
  if (!other || !friends(other).friends.includes(role.id)) return;
  endFriendship(other, role.id);
  push(other, 3921, { rf: [role.id], ...flags(other) });
}

on(3926, (role) => {
  const { world } = role;
  const data = friends(role);
  const isNew = (id: number) => id !== role.id && standingOf(role, id) === Standing.free && !data.black.includes(id);
  const others = world.playing().filter((other) => isNew(other.id)).map(personOfRole);
  // about as strong as the player
  const power = player(role).score;
  const near = neighbours().filter(({ id }) => isNew(id)).toSorted((a, b) => Math.abs(a.power - power) - Math.abs(b.power - power));
  // The start moves with the clock, so asking again can show others. From 4, it is the fifth to
  // twelfth nearest in power; players who are there come first and push these out of the eight.
  const from = choose([0, 4, 8, 12, 16, 20], world.now() / SECOND);
  return { se: found(role, [...others, ...near.slice(from, from + SUGGESTED).map(({ id }) => personOf(world, id)!)].slice(0, SUGGESTED)) };
});

on(3927, (role, { name }) => {
  const { world } = role;
  const wanted = String(name).trim();
  // Every name includes the empty string, so without the first test an empty search would match
  // everybody.
  const isMeant = (person: Person) => wanted !== '' && person.id !== role.id && person.name.includes(wanted);
  const people = [...world.playing().map(personOfRole), ...neighbours().map(({ id }) => personOf(world, id)!)];
  return { se: found(role, people.filter(isMeant).slice(0, 20)) };
});

on(3928, (role, { tid }) => {
  const data = today(role);
  const ids = data.friends.filter((id) => (tid === ALL || id === tid) && !data.given.includes(id));
  if (!ids.length) refuse(data.friends.length ? Refusal.allGiven : Refusal.noFriends);
  data.given.push(...ids);
  for (const id of ids) {
    // Invented friends are only noted in `given`; a gift is entered just for roles.
    const other = role.world.find(id);
    if (other) bringGift(other, role.id);
  }
  tell(role, 'giftSent', { count: ids.length });
  return { s: data.given, hs: flags(role).hs };
});

function bringGift(role: Role, from: number) {
  const { gifts } = today(role);
  // One gift a day from each friend. `in` is needed because a waiting gift is 0, which a plain
  // truth test would take for none.
  if (from in gifts) return;
  gifts[from] = 0;
  push(role, 3921, { g: gifts, hg: flags(role).hg });
}

on(3929, (role, { tid }) => {
  const { gifts } = today(role);
  const ids = Object.keys(gifts).map(Number).filter((id) => !gifts[id] && (tid === ALL || id === tid));
  if (!ids.length) refuse(Refusal.nothingToTake);
  // Takes what the day's limit still allows. With three waiting and two left, two become 1 and pay
  // 2 * 2 = 4, and the third stays 0.
  const now = ids.slice(0, Math.max(0, giftsLeft(gifts)));
  if (!now.length) refuse(Refusal.usedUp);
  for (const id of now) gifts[id] = 1;
  return { g: gifts, hg: flags(role).hg, ob: grant(role, [{ ...GIFT, v: Number(GIFT.v) * now.length }]) };
});

on(3931, (role, { tid }) => {
  const data = friends(role);
  if (tid === role.id || !personOf(role.world, tid)) refuse(Refusal.notPossible);
  if (!data.black.includes(tid)) data.black.push(tid);
  // Also right for somebody who was no friend: then there is nothing to remove.
  endFriendship(role, tid);
  data.requests = without(data.requests, tid);
  // what they wrote goes, too
  push(role, 3251, { rmaid: tid });
  const { b, f, hg, hs } = stateOf(role);
  return { b, f, hg, hs };
});

// Lifts the block only; a friendship that ended with it does not come back.
on(3932, (role, { tid }) => {
  const data = friends(role);
  data.black = without(data.black, tid);
  return { b: stateOf(role).b };
});

onNewDay((role) => push(role, 3921, stateOf(role)));

watchClock((role) => {
  const data = today(role);
  const now = role.world.now();
  // `befriend` puts a new array in `data.asked`, so this loop goes on over the old one
  // undisturbed. While the role's list is full, a due request stays and is tried again at a later
  // tick.
  for (const { id, at } of data.asked) {
    // those who really play decide themselves
    if (at <= now && neighbour(id) && data.friends.length < mostFriends(role)) befriend(role, id, false);
  }
  const next = ([least, more]: readonly [number, number]) => now + (least + more * chance(now / SECOND, role.id)) * SECOND;
  if (data.nextRequest <= now) {
    // Set before the pick is judged, so an unwelcome one uses up the turn and the next comes 240
    // to 840 seconds later.
    data.nextRequest = next(PACE.request);
    const one = choose(neighbours(), now / SECOND, role.id);
    const isWelcome = standingOf(role, one.id) === Standing.free && !isBlocked(role, one.id);
    if (isWelcome && data.requests.length < MOST_WAITING) receive(role, personOf(role.world, one.id)!);
  }
  if (data.nextGift <= now) {
    data.nextGift = next(PACE.gift);
    // The first invented friend in list order who has no entry today, so one gift comes at a time
    // until each has given.
    const giver = data.friends.find((id) => neighbour(id) && !(id in data.gifts));
    if (giver) bringGift(role, giver);
  }
});

// Gives every state something to show: of 14 friends, four have a gift waiting, two have one
// taken, and three were given one today, which leaves eleven to send to. The slices for requests
// and blocks don't overlap with the friends.
veteran('friends', ({ world }) => {
  const ids = neighbours().map(({ id }) => id);
  return {
    day: dayOf(world.now()), friends: ids.slice(18, 32), requests: ids.slice(40, 45), black: ids.slice(200, 203),
    gifts: Object.fromEntries(ids.slice(18, 24).map((id, place) => [id, place < 4 ? 0 : 1])), given: ids.slice(25, 28),
  };
});
