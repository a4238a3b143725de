/*
 * Lets a player open a limited number of airdrops a day, with a delay after each. Opening one
 * either brings a reward at once or asks a question first, whose answer decides between reward,
 * consolation and nothing. `stateOf` derives what the client sees from the stored times and is
 * sent along with nearly every answer, so changes to the data must come before it is called.
 */
import { type Row, setting, table } from '../../tables.ts';
import { type Amount, grant } from '../bag.ts';
import { onNewDay, watchClock } from '../clock.ts';
import { when } from '../events.ts';
import { goldOf } from './levels.ts';
import { daily, on, part, push, refuse, type Role, SECOND } from '../game.ts';

const SYSTEM = 16;
const WAITS = 0;
const NONE = 1;
const RIGHT = 1;
const LEFT_OUT = 2;
const NOT_NOW = 1001;
const QUESTIONS = 0.4;
const BUFFS = 0.5;
/** From this type on a reward is a buff; this one acts at once. */
const BUFF_TYPE = 4;
const HEAL = 5;
const GOODS: readonly ((role: Role) => Amount[])[] = [
  (role) => [...goldOf(role, 20), { k: 1001, v: 3 }],
  (role) => [...goldOf(role, 30), { k: 1, v: 10 }],
  () => [{ k: 1071, v: 1 }, { k: 1011, v: 2 }],
  () => [{ k: 1031, v: 1 }, { k: 1051, v: 1 }],
];
const CONSOLATION_MINUTES = 5;

/**
 * `next` starts at the present, so the first airdrop waits as soon as this data exists. An `ask`
 * of 0 means that no question is open.
 */
export const airdrops = part('airdrops', ({ world }) => ({
  day: 0, opened: 0,
  /** When the next one comes. */
  next: world.now(),
  /** The question that the opened one asks. */
  ask: 0,
  buffUntil: 0, reward: 0,
}));

const init = (name: string) => Number(setting('airdrop_init', name));

const today = daily(airdrops, () => ({ opened: 0 }));

function stateOf(role: Role) {
  const { opened, next, buffUntil, reward } = today(role);
  const now = role.world.now();
  const isThere = now >= next && opened < init('triggerNum');
  // Seconds left of the buff. At 0 the fields `bcd` and `bid` are left out of the answer.
  const buff = Math.max(0, buffUntil - now) / SECOND;
  return {
    o: isThere ? WAITS : NONE, on: opened,
    // while one waits there is nothing to count down to
    ...(!isThere && { rcd: Math.max(0, (next - now) / SECOND) }),
    ...(buff && { bcd: buff, bid: reward }),
  };
}

const pick = <T>(role: Role, list: readonly T[]): T => list[Math.floor(role.world.random() * list.length)];

/** Who has just been promised airdrops: the first one is already there. */
const promised = new WeakSet<Role>();
when('levelPassed', (role, { level }) => void (level === table('open_system')[SYSTEM].paper && promised.add(role)));
// `delete` is true just once for each promise, so the client is told a single time.
watchClock((role) => void (promised.delete(role) && push(role, 4555, stateOf(role))));

/** A buff for the army, or goods. */
function bring(role: Role) {
  const data = airdrops(role);
  const rows = Object.entries(table('airdrop_triggerrewards'));
  const isBuff = role.world.random() < BUFFS;
  // Types from 4 on are kept for a buff, the lower ones for goods.
  const [id, row] = pick(role, rows.filter(([, { type }]) => Number(type) >= BUFF_TYPE === isBuff));
  data.reward = Number(id);
  if (!isBuff) return { ...stateOf(role), bid: data.reward, ob: grant(role, pick(role, GOODS)(role)) };
  const seconds = secondsOf(row);
  data.buffUntil = role.world.now() + seconds * SECOND;
  // `bcd` is given outright because a buff that acts at once lasts 0 seconds, and `stateOf` would
  // leave it out.
  return { ...stateOf(role), bid: data.reward, bcd: seconds };
}

/**
 * The duration is the last part of the parameter: "7,20,60" gives 60.
 */
const secondsOf = ({ type, parameter }: Row) =>
  Number(type) === HEAL ? 0 : Number(String(parameter).split(',').at(-1));

on(4551, (role) => ({ ...stateOf(role), ask: airdrops(role).ask }));
onNewDay((role) => push(role, 4555, stateOf(role)));
on(4554, stateOf);

on(4552, (role) => {
  const state = stateOf(role);
  if (state.o !== WAITS) {
    // the client didn't hear that it was opened
    push(role, 4555, state);
    refuse(NOT_NOW);
  }
  const data = airdrops(role);
  // Counted before a question is drawn, so an airdrop is used up even if nobody answers.
  data.opened++;
  data.next = role.world.now() + init('delay') * SECOND;
  if (role.world.random() >= QUESTIONS) return bring(role);
  data.ask = Number(pick(role, Object.keys(table('airdrop_questions'))));
  return { ...stateOf(role), ask: data.ask };
});

on(4553, (role, { ask, an }) => {
  const data = airdrops(role);
  if (!data.ask || ask !== data.ask) refuse(NOT_NOW);
  // Cleared before the answer is looked at, so that one question can't bring two rewards.
  data.ask = 0;
  if (an === RIGHT) return bring(role);
  if (an === LEFT_OUT) {
    const { o, on: opened, rcd } = stateOf(role);
    return { o, on: opened, rcd };
  }
  data.reward = 1;
  return { ...stateOf(role), bid: data.reward, ob: grant(role, goldOf(role, CONSOLATION_MINUTES)) };
});
