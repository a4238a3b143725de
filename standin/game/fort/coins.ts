import type { CoinRecord } from '../../../src/fort/FortRecords.ts';
import { table } from '../../tables.ts';
import { amountOf, grant, pay } from '../bag.ts';
import { watchClock } from '../clock.ts';
import { HOUR, MINUTE, on, part, push, refuse, type Role, SECOND } from '../game.ts';
import { factorsOf } from '../growth/arms.ts';
import { levels } from '../campaign/levels.ts';
import { veteran } from '../veteran.ts';
import { isOpen, numberOf, pairsOf, Refusal, setting } from './common.ts';

const State = { nothing: 0, some: 1, full: 2 } as const;
/** Gold is worth a walk after so long, and gathers no further after so much longer. */
const WORTH_IT = 10 * MINUTE;
const FULL = 8 * HOUR;
const GOLD = 2;
const ARMS = 3;

const coins = part('fortCoins', () => ({
  levels: {} as Record<number, number>,
  /** Since when each building's store fills. */
  since: {} as Record<number, number>,
  /** What the client knows of the stores. */
  told: '',
}));

/** Buildings that the player has come to; 0: one that they can build. */
export const buildingsAt = (passed: number, built: Record<number, number>) => Object.fromEntries(
  pairsOf(setting('buildOpen')).filter(([, opens]) => passed >= opens).map(([id]) => [id, built[id] ?? 0]),
);
export const buildingsOf = (role: Role) => buildingsAt(levels(role).passed, coins(role).levels);

/** Gold in a millisecond. */
const rateAt = (level: number) => (level ? Number(amountOf(table('fort_buildlevel')[level].receive).v) / numberOf('buildReceiveTime') / SECOND : 0);
const storedMs = (role: Role, id: number) => Math.min(FULL, role.world.now() - (coins(role).since[id] ?? role.world.now()));

function statesOf(role: Role) {
  return Object.fromEntries(Object.entries(buildingsOf(role)).map(([id, level]) => {
    const time = level ? storedMs(role, Number(id)) : 0;
    return [id, time >= FULL ? State.full : time >= WORTH_IT ? State.some : State.nothing];
  }));
}

export function coinRecord(role: Role): CoinRecord {
  const st = statesOf(role);
  coins(role).told = JSON.stringify(st);
  return { hl: buildingsOf(role), st };
}

on(4531, (role) => ({ ch: coinRecord(role) }));

on(4505, (role, { id }) => {
  const level = buildingsOf(role)[id] ?? refuse(Refusal.notPossible);
  const next = table('fort_buildlevel')[level + 1];
  if (!next || next.unlock > levels(role).passed) return refuse(Refusal.notPossible);
  pay(role, [amountOf(next.cost)]);
  const data = coins(role);
  // what lies there stays, though more comes from now on
  data.since[id] = role.world.now() - storedMs(role, id) * (rateAt(level) / rateAt(level + 1));
  data.levels[id] = level + 1;
  return { ch: { shl: { k: Number(id), v: level + 1 }, st: statesOf(role) } };
});

/** One walk empties all stores. */
on(4506, (role) => {
  const built = Object.entries(buildingsOf(role)).filter(([, level]) => level);
  const gold = built.reduce((sum, [id, level]) => sum + rateAt(level) * storedMs(role, Number(id)), 0);
  if (gold < 1) refuse(Refusal.notPossible);
  for (const [id] of built) coins(role).since[Number(id)] = role.world.now();
  return { ob: grant(role, [{ k: GOLD, v: Math.floor(gold * (1 + factorsOf(role)[ARMS])) }]), ch: coinRecord(role) };
});

watchClock((role) => {
  if (isOpen(role) && JSON.stringify(statesOf(role)) !== coins(role).told) push(role, 4526, { ch: coinRecord(role) });
});

/** Puts so many hours into the stores. */
export function fillStores(role: Role, hours: number) {
  const { since } = coins(role);
  for (const id of Object.keys(since)) since[Number(id)] -= hours * HOUR;
}

veteran('fortCoins', ({ world }) => ({
  levels: { 1: 8, 2: 6, 3: 4 }, since: { 1: world.now() - 9 * HOUR, 2: world.now() - 2 * HOUR, 3: world.now() - MINUTE },
}));
