/*
 * Runs a fishing event in which bait buys one or ten casts and each cast draws a weighted catch.
 * Casts are added up for the round and for the day, and the round's total opens boxes. Every
 * answer is taken from the stored pond after it was changed.
 */
import { activity, mustRun } from '../activities.ts';
import { amountOf, amountsOf, grant, pay } from '../bag.ts';
import { daily, on, refuse, type Role } from '../game.ts';
import { veteran } from '../veteran.ts';
import { inRound, prizes, stepsTo } from './parts.ts';

const ACTIVITY = 10046;
const NOT_POSSIBLE = 1001;
const BAIT = { k: 4842, v: 1 };
const CASTS = [1, 10];
/**
 * In these entries k is the weight and v the whole award, not an item and its amount.
 */
const catches = (all: readonly (readonly [string, number])[]) => all.map(([award, weight]) => ({ k: weight, v: amountOf(award) }));
const RARE = catches([['1214:1', 6], ['1013:10', 14], ['1022:5', 20], ['1:300', 20]]);
const COMMON = catches([['1022:1', 130], ['1013:1', 130], ['1002:10', 180], ['1001:30', 180], ['1012:5', 120], ['1081:1', 120], ['1002:2', 80]]);
const BOXES: Record<number, ReturnType<typeof amountsOf>> = {
  10: amountsOf('1022:2;1002:10'), 30: amountsOf('1013:5;1012:10'), 60: amountsOf('1214:1;1081:5'), 100: amountsOf('1214:3;1022:10'),
};
const CHESTS = ['green', 'blue', 'purple', 'gold'];

interface Pond { day: number; cn: number; dn: number; ag: number[]; sp: number }
/**
 * A new day sets only dn back, so cn keeps growing towards the boxes.
 */
const pond = daily(inRound<Pond>(ACTIVITY, 'leisurelyFish', () => ({ day: 0, cn: 0, dn: 0, ag: [], sp: 0 })), () => ({ dn: 0 }));
const told = (role: Role) => {
  const { cn, dn, ag, sp } = pond(role);
  return { cn, dn, ag, sp };
};

activity(ACTIVITY, {
  template: { n: '悠闲垂钓', dr: 1 }, runs: { lasts: 7, closed: 1, every: 28 },
  record: (role) => ({
    ...told(role),
    cf: { ic: BAIT, r: RARE, c: COMMON, crw: BOXES, bi: Object.fromEntries(Object.keys(BOXES).map((at, i) => [at, `good_chest_${CHESTS[i]}_png`])) },
  }),
  begins: (role) => void grant(role, [{ ...BAIT, v: 5 }]),
});

function bite({ world }: Role) {
  const all = [...RARE, ...COMMON];
  let left = world.random() * all.reduce((sum, { k }) => sum + k, 0);
  // The weights add up to 1000, 60 of them rare, so 6 casts in 100 bring a rare catch. The first
  // entry stands in if rounding leaves no match.
  return (all.find(({ k }) => (left -= k) < 0) ?? all[0]).v;
}

on(2202, (role, { num }) => {
  mustRun(role, ACTIVITY);
  if (!CASTS.includes(num)) refuse(NOT_POSSIBLE);
  pay(role, [{ k: BAIT.k, v: BAIT.v * num }]);
  const state = pond(role);
  state.cn += num;
  state.dn += num;
  return { ...told(role), ob: grant(role, Array.from({ length: num }, () => bite(role))) };
});
const claimBox = prizes(ACTIVITY, (role) => pond(role).ag, (role) => stepsTo(BOXES, pond(role).cn));
on(2203, (role, { tg }) => ({ ob: claimBox(role, tg), ag: pond(role).ag }));
on(2204, (role, { skip }) => {
  mustRun(role, ACTIVITY);
  // Any value other than 1 is stored as 0.
  pond(role).sp = skip === 1 ? 1 : 0;
  return { sp: pond(role).sp };
});

veteran('leisurelyFish', () => ({ cn: 34, dn: 4, ag: [10] }));
