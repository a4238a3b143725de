import { activity, isOpen, refresh } from '../activities.ts';
import { type Amount, amountsOf } from '../bag.ts';
import { watchClock } from '../clock.ts';
import { on, push, refuse, type Role } from '../game.ts';
import { veteran } from '../veteran.ts';
import { inRound, prizes } from './parts.ts';

// Draws cost less for some days, and many of them earn boxes.

const NOT_POSSIBLE = 1001;
const RUNS = { lasts: 5, every: 10 };
const ON_ITS_WAY_MS = 1000;

type Discount = 10017 | 10018 | 10020 | 10026 | 10030;

/** Which prices each event has now, and since when. */
const prices = new WeakMap<Role, Partial<Record<Discount, { isLess: boolean; since: number }>>>();

function notePrices(role: Role, id: Discount) {
  const known = prices.get(role) ?? {};
  prices.set(role, known);
  const isLess = isOpen(role, id);
  if (known[id]?.isLess !== isLess) known[id] = { isLess, since: known[id] ? role.world.now() : 0 };
}

/** Whether the lower prices hold. Refuses while they change: a request that was on its way then was meant for the last ones. */
export function isCheaper(role: Role, id: Discount): boolean {
  const isLess = isOpen(role, id);
  const known = prices.get(role)?.[id];
  if (known && (known.isLess !== isLess || role.world.now() - known.since < ON_ITS_WAY_MS)) refuse(NOT_POSSIBLE);
  return isLess;
}

interface Box {
  k: number;
  v: Amount[];
}

const boxesOf = (boxes: Record<number, string>): Record<number, Box> =>
  Object.fromEntries(Object.entries(boxes).map(([count, awards], place) => [place + 1, { k: Number(count), v: amountsOf(awards) }]));

const USUAL = boxesOf({ 10: '1:50;1021:1', 30: '1:100;1013:2', 60: '1022:2;1212:1', 100: '1022:4;1213:1' });
const MODULES = boxesOf({ 10: '2921:1;1081:1', 30: '2921:2;1:100', 60: '2924:5;1212:1', 100: '2921:5;1213:1' });

/** A discount event. What it answers is called with each draw. */
function discount(
  id: Discount, n: string, takes: 2131 | 2133 | 2149 | 2152 | 2161,
  tells: 2132 | 2134 | 2148 | 2151 | undefined, boxes: Record<number, Box>,
) {
  const state = inRound(id, `discount${id}`, () => ({ n: 0, hg: [] as number[] }));
  activity(id, { template: { n }, runs: RUNS, record: (role) => ({ t: boxes, n: state(role).n, hg: state(role).hg }) });
  watchClock((role) => notePrices(role, id));
  veteran(`discount${id}`, () => ({ n: 35, hg: [1] }));
  const claimBox = prizes(id, (role) => state(role).hg, (role) => (
    Object.entries(boxes).map(([index, { k, v }]) => ({ id: Number(index), awards: v, isReached: state(role).n >= k }))
  ));
  on(takes, (role, { index }) => ({ ob: claimBox(role, index), hg: state(role).hg }));
  return (role: Role, count: number) => {
    if (!isOpen(role, id)) return;
    const own = state(role);
    own.n += count;
    if (tells) push(role, tells, { n: own.n });
    else refresh(role, id, { n: own.n });
  };
}

export const countThrows = discount(10017, '飞艇寻宝特惠', 2131, 2132, USUAL);
export const countSpins = discount(10018, '幸运抽奖特惠', 2133, 2134, USUAL);
export const countCapsules = discount(10020, '英雄扭蛋特惠', 2149, 2148, USUAL);
export const countFlips = discount(10026, '翻牌好礼特惠', 2152, 2151, USUAL);
export const countStudies = discount(10030, '模组研究特惠', 2161, undefined, MODULES);
