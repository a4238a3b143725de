/*
 * Builds two rankings from one pattern, each adding up amounts over a round and paying by place at
 * its end. board sets up state, activity, ranking and a sample state, and returns the function
 * that books an amount. The events at the bottom feed these functions, so board has to run before
 * they are connected.
 */
import { activity, isOpen, refresh } from '../activities.ts';
import { amountsOf } from '../bag.ts';
import { when } from '../events.ts';
import type { Role } from '../game.ts';
import type { Neighbour } from '../crowd.ts';
import { ranking } from '../pvp/rankings.ts';
import { veteran } from '../veteran.ts';
import { inRound, payRank, type RankPrize } from './parts.ts';

// Who spends the most, and who recharges the most.

const SPEND = { activity: 10033, type: 17, name: '消费排行' } as const;
const RECHARGE = { activity: 10034, type: 18, name: '充值排行' } as const;
/**
 * The keys of extra are totals: the award behind one is added only for a role that has the place
 * and has also reached that total. First place with 4999 gets the plain awards, with 5000 also the
 * extra ones.
 */
const PRIZES: (RankPrize & { extra?: Record<number, ReturnType<typeof amountsOf>> })[] = [
  { from: 1, to: 1, awards: amountsOf('1:3000;1022:20'), extra: { 5000: amountsOf('1214:3') } },
  { from: 2, to: 2, awards: amountsOf('1:2000;1022:15'), extra: { 4000: amountsOf('1214:2') } },
  { from: 3, to: 3, awards: amountsOf('1:1500;1022:12'), extra: { 3000: amountsOf('1214:1') } },
  { from: 4, to: 10, awards: amountsOf('1:800;1022:8') },
  { from: 11, to: 50, awards: amountsOf('1:400;1022:4') },
];
/** For all who come after them. */
const REST = { from: 51, awards: amountsOf('1:100') };
/**
 * Places as text for display, with -1 for no lower end; prizesFor uses Infinity for the same row,
 * so that comparisons work.
 */
const ROWS = [
  ...PRIZES.map(({ from, to, awards, extra }) => ({ rr: from === to ? String(from) : `${from},${to}`, aw: awards, ...(extra && { ex: extra }) })),
  { rr: `${REST.from},-1`, aw: REST.awards },
];

/** What the places win for who has reached such a total. */
const prizesFor = (total: number): RankPrize[] => [
  ...PRIZES.map(({ extra = {}, awards, ...places }) => (
    { ...places, awards: [...awards, ...Object.entries(extra).flatMap(([least, more]) => (total >= Number(least) ? more : []))] })),
  { ...REST, to: Infinity },
];

/** What an invented player has put in: few put in much. */
const amountOf = ({ power, level }: Neighbour, share: number) => Math.round((Number(power) ** 0.5 * (level % 7)) * share);

function board({ activity: id, type, name }: typeof SPEND | typeof RECHARGE, share: number) {
  const of = (one: Neighbour) => amountOf(one, share);
  // The total serves twice, as the score that finds the place and as the measure for the extras.
  const totals = inRound(id, `ranking${type}`, () => ({ n: 0 }), (role, { n }) => payRank(role, name, n, of, prizesFor(n)));
  activity(id, { template: { n: name }, runs: { lasts: 5, closed: 1, every: 21 }, record: (role) => ({ n: totals(role).n, confVo: ROWS }) });
  ranking(type, { own: (role) => totals(role).n, of });
  veteran(`ranking${type}`, () => ({ n: 640 }));
  return (role: Role, amount: number) => {
    // An amount that comes while the event isn't open is dropped and isn't made up for later.
    if (!isOpen(role, id)) return;
    totals(role).n += amount;
    refresh(role, id, { n: totals(role).n });
  };
}

/**
 * The share scales the same formula for invented players: a power of 10000 at level 13 gives 100 *
 * 6, thus 720 spent and 180 recharged. Levels divisible by 7 give 0.
 */
const spend = board(SPEND, 1.2);
const recharge = board(RECHARGE, 0.3);
// Only spending of item 1 counts. void keeps the false of other items from becoming the result.
when('spent', (role, { id, count }) => void (id === 1 && spend(role, count)));
when('moneyPaid', (role, { price }) => recharge(role, price));
