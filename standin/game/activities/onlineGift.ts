/*
 * Counts how long a role is online each day and gives gifts at set times. The clock adds the
 * seconds since the last count, and both claims compare that sum with the table. When the day
 * changes, gifts that were reached but not taken are paid by mail before the sum begins anew.
 */
import { table } from '../../tables.ts';
import { amountOf, amountsOf, grant } from '../bag.ts';
import { watchClock } from '../clock.ts';
import { daily, dayOf, on, part, refuse, type Role, SECOND, sinceMidnight } from '../game.ts';
import { payDay } from '../social/mail.ts';
import { veteran } from '../veteran.ts';

const NOT_YET = 1001;
const CLAIMED = 1203;

const onlineTime = part('online', () => ({ day: 0, seconds: 0, claimed: [] as number[] }));
const today = daily(onlineTime, () => ({ seconds: 0, claimed: [] }), (role, { seconds, claimed }) => {
  const left = Object.values(table('mission_onlinegift')).filter(({ id, value }) => value <= Math.ceil(seconds) && !claimed.includes(id));
  payDay(role, '在线礼包', left.flatMap(({ totalgift }) => amountsOf(totalgift)));
});
/** When each player's time was last counted. */
const counted = new WeakMap<Role, number>();

watchClock((role) => {
  const now = role.world.now();
  const data = today(role);
  // who has just come back was away since then
  const since = role.world.playing().includes(role) ? counted.get(role) ?? now : now;
  // No more than today's part counts: from 23:59:50 to 00:00:05 only 5 of the 15 seconds are
  // added.
  data.seconds += Math.min(now - since, sinceMidnight(now)) / SECOND;
  counted.set(role, now);
});

/** What the client learns with its tasks. */
export function onlineGifts(role: Role) {
  // Counting starts here, so time before the client asked isn't added at the next tick.
  counted.set(role, role.world.now());
  const { seconds, claimed } = today(role);
  const ids = Object.keys(table('mission_onlinegift')).map(Number);
  return { ot: Object.fromEntries(ids.map((id) => [id, { id }])), og: claimed, o: Math.floor(seconds) };
}

/**
 * An unknown id compares undefined with a number, which is false, so it is refused like a gift not
 * yet reached.
 */
const isReached = (role: Role, id: number) => table('mission_onlinegift')[id]?.value <= Math.ceil(today(role).seconds);

/**
 * Checks nothing itself: callers pass only ids that are reached and not yet claimed.
 */
function claim(role: Role, ids: number[]) {
  const { claimed } = today(role);
  claimed.push(...ids);
  return { og: claimed, ob: grant(role, ids.map((id) => amountOf(table('mission_onlinegift')[id].totalgift))) };
}

on(3778, (role, { id }) => {
  if (!isReached(role, id)) refuse(NOT_YET);
  if (today(role).claimed.includes(id)) refuse(CLAIMED);
  return claim(role, [id]);
});

on(3782, (role) => {
  const ids = Object.keys(table('mission_onlinegift')).map(Number);
  const ready = ids.filter((id) => isReached(role, id) && !today(role).claimed.includes(id));
  return ready.length ? claim(role, ready) : refuse(NOT_YET);
});

// The present day is set so that the seconds aren't cleared as those of an earlier day.
veteran('online', ({ world }) => ({ day: dayOf(world.now()), seconds: 1300, claimed: [1, 2] }));
