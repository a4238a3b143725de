/*
 * Keeps one timed booster per player and hands out energy within daily limits. A running booster
 * is stored as its end time, a held one as the time it had left, and requests turn one into the
 * other. Every reply about the state goes through the same reading, which takes today's counters
 * and prefers the held time.
 */
import { setting } from '../../tables.ts';
import { amountOf, grant, pay } from '../bag.ts';
import { onNewDay } from '../clock.ts';
import { daily, MINUTE, on, part, push, refuse, type Role } from '../game.ts';

const ENERGY = 1;
const CRAZY = 2;
const DIAMOND = 1;
const USED_UP = 1101;

/** The booster that runs, and what was had of the energy for boosters today. */
export const boosters = part('boosters', () => ({
  kind: 0, until: 0,
  /** What is left while the tutorial holds the battle. */
  held: 0,
  free: 0, day: 0, shares: 0, buys: 0, videos: 0,
}));

const init = (name: string) => String(setting('click_init', name));
const item = (name: string) => amountOf(init(name));

const today = daily(boosters, () => ({ shares: 0, buys: 0, videos: 0 }));

function stateOf(role: Role) {
  const { kind, until, held, free, shares, buys, videos } = today(role);
  // `until` stays put during a hold, so the held time must win: held with 10 minutes left, it
  // still reads 10 three minutes later, not 7.
  const acd = held || Math.max(0, until - role.world.now());
  return { acd, ty: kind, fmf: free, sn: shares, bn: buys, wn: videos };
}

function release(role: Role) {
  const data = boosters(role);
  // Without this check, a booster that was not held would end at once, as its end would become
  // now.
  if (data.held) data.until = role.world.now() + data.held;
  data.held = 0;
}

/** Grants energy, so often a day. */
function give(role: Role, kind: 'shares' | 'buys' | 'videos', limit: string, reward: string) {
  const data = today(role);
  if (data[kind] >= Number(init(limit))) refuse(USED_UP);
  data[kind]++;
  return { ob: grant(role, [item(reward)]), ...stateOf(role) };
}

// whoever left while it was held finds it running again
on(4361, (role) => {
  release(role);
  return stateOf(role);
});
onNewDay((role) => push(role, 4363, stateOf(role)));

on(4367, (role) => {
  const data = boosters(role);
  data.held = Math.max(0, data.until - role.world.now());
  return {};
});

on(4368, (role) => {
  release(role);
  return {};
});

// the same kind goes on for longer, the other one takes its place
on(4369, (role, { type }) => {
  if (type !== ENERGY && type !== CRAZY) refuse(USED_UP);
  const data = boosters(role);
  const isFree = type === ENERGY && !data.free;
  if (isFree) data.free = 1;
  else pay(role, [item(type === ENERGY ? 'normalClickCost' : 'violentClickCost')]);
  // Read before the assignment below overwrites it. With 4 minutes left and 10 bought, the same
  // kind gets 14, the other kind 10.
  const { acd } = stateOf(role);
  const time = Number(init(type === ENERGY ? 'normalClickTime' : 'violentClickTime')) * MINUTE;
  Object.assign(data, { until: role.world.now() + time + (data.kind === type ? acd : 0), kind: type, held: 0 });
  return stateOf(role);
});

on(4370, (role, { watch }) => {
  if (watch === 1) {
    pay(role, [item('videoItem')]);
    return { ob: grant(role, [item('costReward')]), ...stateOf(role) };
  }
  return give(role, 'videos', 'videoNum', 'costReward');
});
on(4371, (role) => give(role, 'shares', 'shareNum', 'shareReward'));
on(4372, (role) => {
  // `give` checks the same limit, but only after the payment, so it has to be checked here first.
  if (today(role).buys >= Number(init('costNum'))) refuse(USED_UP);
  pay(role, [{ k: DIAMOND, v: init('cost') }]);
  return give(role, 'buys', 'costNum', 'costReward');
});
