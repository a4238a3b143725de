/*
 * Registers six events that share one timetable but keep separate states: a tiered purchase, a
 * sign-in for paying players, a sign-in for playing, a prize wheel, a shop page and a pack opened
 * by the day. They follow one pattern: an activity tells the state to the client, a product or
 * handler changes it, and prizes or flagged check and hand out what was reached. Day counts come
 * from differences between today and a stored day. Purchases mostly just mark the state, and their
 * rewards are claimed later through the handlers.
 */
import { activity, isListed, isOpen, mustRun, refresh } from '../activities.ts';
import { type Amount, amountsOf, grant, pay } from '../bag.ts';
import { watchClock } from '../clock.ts';
import { when } from '../events.ts';
import { daily, dayOf, on, refuse, type Role } from '../game.ts';
import { sellsWhile } from '../inventory/shops.ts';
import { product } from '../pay/payments.ts';
import { payDay } from '../social/mail.ts';
import { veteran } from '../veteran.ts';
import { flagged, inRound, prizes, stepsTo } from './parts.ts';

// The festival of merged servers: six events side by side.

const RECHARGE = 10048;
const PRESENT = 10049;
const SIGN = 10050;
const DRAW = 10051;
const SHOP = 10052;
const GIFT = 10053;
const NOT_POSSIBLE = 1001;
const ROUND = { lasts: 7, closed: 1, every: 28 };
const today = ({ world }: Role) => dayOf(world.now());

// one tier is bought, then each day brings something
const TIERS = [{ idx: 1, pid: 5201, mk: 'good_chest_blue_png' }, { idx: 2, pid: 5202, mk: 'good_chest_purple_png' }, { idx: 3, pid: 5203, mk: 'good_chest_gold_png' }];
const TIER_DAYS = ['1022:2;1002:10', '1013:2;1081:2', '1022:3;1012:10', '1013:3;1214:1', '1022:5;1013:5'];
const tiers = inRound(RECHARGE, 'combineRecharge', () => ({ rid: 0, bought: 0, hg: [] as number[] }));
/**
 * The day of purchase counts as day 1: bought on day 100, d is 3 on day 102. Without a tier (rid
 * 0) it stays 0, so no reward is reached.
 */
const tierState = (role: Role) => {
  const { rid, bought, hg } = tiers(role);
  return { rid, d: rid ? today(role) - bought + 1 : 0, hg };
};
activity(RECHARGE, {
  template: { n: '合服豪礼', op: TIER_DAYS.map((awards, i) => `${i + 1},${awards}`).join('|') }, runs: ROUND,
  record: (role) => ({ ...tierState(role), conf: Object.fromEntries(TIERS.map((tier) => [tier.idx, tier])) }),
});
for (const { idx, pid } of TIERS) {
  product(pid, {
    check(role) {
      mustRun(role, RECHARGE);
      // One tier per player: once any of them is bought, the other two are refused as well.
      if (tiers(role).rid) refuse(NOT_POSSIBLE);
    },
    // Also true when the event isn't listed for the player, not just after a purchase.
    isHad: (role) => tiers(role).rid > 0 || !isListed(role, RECHARGE),
    deliver(role) {
      Object.assign(tiers(role), { rid: idx, bought: today(role) });
      refresh(role, RECHARGE, tierState(role));
      // Nothing is handed over at the purchase itself; the rewards are claimed by day through
      // 2215.
      return [];
    },
  });
}
const claimTierDay = prizes(RECHARGE, (role) => tiers(role).hg, (role) => TIER_DAYS.map((awards, i) => (
  { id: i + 1, awards: amountsOf(awards), isReached: i < tierState(role).d, isPaid: tiers(role).rid > 0 }
)));
on(2215, (role, { day }) => ({ ob: claimTierDay(role, day), hg: tiers(role).hg }));

// a sign-in for who recharges
const PRICE = 6;
const NEEDED = 4;
const MAKE_UP = 5204;
const SIGNED = '1022:2;1081:1';
const BOX = '1013:8;1214:2';
const ROWS = ([[30, '1022:3;1002:10'], [98, '1013:5;1081:4'], [198, '1022:10;1012:20'], [328, '1013:15;1214:2']] as const)
  .map(([rc, awards], i) => ({ idx: i + 1, rc, rw: amountsOf(awards) }));
interface Presents { day: number; first: number; dCnt: number; s: number; ds: number; gcw: number; cnt: number; hg: number[] }
/**
 * Payment and sign-in of the day start anew, while the totals stay. The last function settles a
 * day that was paid for but not signed: it counts as signed and its reward goes out by mail, so
 * forgetting to claim loses nothing.
 */
const presents = daily(inRound<Presents>(PRESENT, 'combinePresent', (role) => (
  { day: 0, first: today(role), dCnt: 0, s: 0, ds: 0, gcw: 0, cnt: 0, hg: [] }
)), () => ({ dCnt: 0, s: 0 }), (role, { dCnt, s }) => {
  if (s || dCnt < PRICE) return;
  presents(role).ds++;
  payDay(role, '合服献礼', amountsOf(SIGNED));
});
/**
 * rps is how many days can be made up: those since the first, without today, less the days signed.
 * Three days after the first with 2 signed leaves 1. Signing today can push the difference below
 * zero, hence the floor of 0.
 */
const presentState = (role: Role) => {
  const { first, dCnt, s, ds, gcw, cnt, hg } = presents(role);
  return { dCnt, s, ds, gcw, cnt, hg, rps: Math.max(0, today(role) - first - ds) };
};
activity(PRESENT, {
  template: { n: '合服献礼', op: `${PRICE},${SIGNED}|${NEEDED},good_chest_red_png,${BOX}|${MAKE_UP},${SIGNED}` },
  runs: ROUND, record: (role) => ({ ...presentState(role), cps: Object.fromEntries(ROWS.map((row) => [row.idx, row])) }),
});
// Each payment counts twice: dCnt towards today's sign-in, which needs 6, and cnt towards the
// ladder in ROWS, which runs over the whole round.
when('moneyPaid', (role, { price }) => {
  if (!isOpen(role, PRESENT)) return;
  const state = presents(role);
  state.dCnt += price;
  state.cnt += price;
  refresh(role, PRESENT, presentState(role));
});
const signToday = flagged(PRESENT, (role) => ({ awards: amountsOf(SIGNED), isReached: presents(role).dCnt >= PRICE }), presents, 's');
// The claim goes first, as it checks the payment and the flag s; the day is added to ds after
// that. The answer is built last so that it shows both.
on(2216, (role) => {
  const ob = signToday(role);
  presents(role).ds++;
  return { ...presentState(role), ob };
});
const claimPresentBox = flagged(PRESENT, (role) => ({ awards: amountsOf(BOX), isReached: presents(role).ds >= NEEDED }), presents, 'gcw');
on(2217, (role) => ({ ob: claimPresentBox(role), gcw: 1 }));
const claimPresent = prizes(PRESENT, (role) => presents(role).hg, (role) => (
  ROWS.map(({ idx, rc, rw }) => ({ id: idx, awards: rw, isReached: presents(role).cnt >= rc }))
));
on(2218, (role, { idx }) => ({ ob: claimPresent(role, idx), hg: presents(role).hg }));
// Each purchase signs one missed day, so rps drops by one, and at 0 the product is refused.
product(MAKE_UP, {
  check(role) {
    mustRun(role, PRESENT);
    if (presentState(role).rps < 1) refuse(NOT_POSSIBLE);
  },
  deliver(role) {
    presents(role).ds++;
    // The things are granted here and told along with the new state, which is why the list
    // returned below is empty.
    refresh(role, PRESENT, { ...presentState(role), ob: grant(role, amountsOf(SIGNED)) });
    return [];
  },
});

// days signed, and points for them
const LEVEL = 5;
/**
 * Points aren't stored but worked out from the days signed, so 5 days open the last box at 500.
 */
const POINTS = 100;
const SIGNS = [1, 2, 3, 5, 7].map((d, i) => (
  { idx: i + 1, d, dec: `累计签到 ${d} 天`, rw: amountsOf(['1022:1;1001:20', '1081:2;1002:10', '1022:3;1012:5', '1013:5;1081:4', '1022:8;1214:1'][i]) }
));
const BOXES = ([[100, 'green', '1:50'], [200, 'blue', '1022:2'], [300, 'purple', '1013:3'], [400, 'orange', '1022:5'], [500, 'gold', '1214:2;1013:10']] as const);
/**
 * Day -1 matches no real day, so the first check of the clock counts as a sign-in.
 */
const signs = inRound(SIGN, 'combineSign', () => ({ day: -1, d: 0, hg: [] as number[], hgb: [] as number[] }));
const signState = (role: Role) => {
  const { d, hg, hgb } = signs(role);
  return { d, hg, hgb, p: d * POINTS };
};
activity(SIGN, {
  template: { n: '合服签到', ul: LEVEL, op: BOXES.map(([at, chest, awards]) => `${at},good_chest_${chest}_png,${awards}`).join('|') },
  runs: ROUND, record: (role) => ({ ...signState(role), cnf: Object.fromEntries(SIGNS.map((row) => [row.idx, row])) }),
});
/** Whoever plays has signed. */
watchClock((role) => {
  if (!isOpen(role, SIGN)) return;
  const state = signs(role);
  // The clock may call many times a day; the stored day lets just the first one count. Days
  // needn't follow one another, as d only ever grows by one.
  if (state.day === today(role)) return;
  Object.assign(state, { day: today(role), d: state.d + 1 });
  refresh(role, SIGN, signState(role));
});
const claimSign = prizes(SIGN, (role) => signs(role).hg, (role) => SIGNS.map(({ idx, d, rw }) => ({ id: idx, awards: rw, isReached: signs(role).d >= d })));
on(2221, (role, { idx }) => ({ ob: claimSign(role, idx), hg: signs(role).hg }));
/**
 * A box is known by the points it needs, which is what the client sends as point and what hgb
 * holds.
 */
const claimSignBox = prizes(SIGN, (role) => signs(role).hgb, (role) => (
  BOXES.map(([at, , awards]) => ({ id: at, awards: amountsOf(awards), isReached: signState(role).p >= at }))
));
on(2222, (role, { point }) => ({ ob: claimSignBox(role, point), hgb: signs(role).hgb }));
on(2223, (role) => signState(role));

// a ring of prizes
const COST = { k: 1, v: 60 };
/**
 * The weights add up to 100, so each can be read as a percentage. They are also told to the
 * client, along with the prize text.
 */
const PRIZES = ([
  ['1214:2', 2], ['1022:1', 14], ['1002:10', 16], ['1013:3', 6], ['1003:1', 16], ['1022:5', 3], ['1081:1', 14], ['1012:5', 12], ['1013:1', 10], ['1001:20', 7],
] as const).map(([award, weight]) => ({ award: amountsOf(award)[0], text: award, weight }));
const STEPS: Record<number, Amount[]> = { 10: amountsOf('1022:3'), 30: amountsOf('1013:5'), 60: amountsOf('1214:2'), 100: amountsOf('21007:1') };
const draws = inRound(DRAW, 'combineDraw', () => ({ n: 0, hg: [] as number[] }));
activity(DRAW, {
  template: { n: '合服转盘' }, runs: ROUND,
  record: (role) => ({ ...draws(role), c: COST, cnr: STEPS, dws: PRIZES.map(({ text, weight }) => `${text},${weight}`).join(';') }),
});
function drawOne({ world }: Role) {
  // The lot is scaled to the sum of the weights, so these may change freely. A random 0.1 gives
  // 10: less 2 leaves 8, less 14 falls below zero, and the second prize wins.
  let left = world.random() * PRIZES.reduce((sum, { weight }) => sum + weight, 0);
  return (PRIZES.find(({ weight }) => (left -= weight) < 0) ?? PRIZES[0]).award;
}
on(2219, (role, { num }) => {
  mustRun(role, DRAW);
  if (num !== 1 && num !== 10) refuse(NOT_POSSIBLE);
  // Ten draws cost 600, ten times the single price. Payment comes before the count that opens the
  // steps at 10, 30, 60 and 100.
  pay(role, [{ k: COST.k, v: COST.v * num }]);
  const state = draws(role);
  state.n += num;
  return { n: state.n, ob: grant(role, Array.from({ length: num }, () => drawOne(role))) };
});
const claimStep = prizes(DRAW, (role) => draws(role).hg, (role) => stepsTo(STEPS, draws(role).n));
on(2220, (role, { cnt }) => ({ ob: claimStep(role, cnt), hg: draws(role).hg }));

activity(SHOP, { template: { n: '合服商店' }, runs: ROUND, record: () => ({ vo: { s: 15001 } }) });
// The page sells for as long as the event is listed, which is a different test from isOpen used
// above.
sellsWhile(15001, (role) => isListed(role, SHOP));

// bought once, opened day by day
const PACK = 5205;
const GIFT_DAYS = [1, 2, 3, 4, 5, 6, 7].map((d) => (
  { idx: d, d, ds: `第 ${d} 天`, rw: amountsOf(['1:300;1022:3', '1013:3;1081:2', '1022:4;1002:20', '1013:4;1012:10', '1022:5;1081:4', '1013:6;1214:1', '1022:8;1214:2'][d - 1]) }
));
/**
 * first is set when the state is made, not at the purchase, and the days of the pack are counted
 * from it.
 */
const gifts = inRound(GIFT, 'combineGift', (role) => ({ first: today(role), by: 0, hg: [] as number[] }));
activity(GIFT, {
  template: { n: '合服礼包', dr: 1, op: `30,${PACK}` }, runs: ROUND,
  record: (role) => ({ vos: GIFT_DAYS, day: today(role) - gifts(role).first + 1, by: gifts(role).by, hg: gifts(role).hg }),
});
product(PACK, {
  check(role) {
    mustRun(role, GIFT);
    if (gifts(role).by) refuse(NOT_POSSIBLE);
  },
  isHad: (role) => gifts(role).by > 0 || !isListed(role, GIFT),
  deliver(role) {
    gifts(role).by = 1;
    refresh(role, GIFT, { by: 1 });
    return [];
  },
});
/**
 * Buying late loses nothing: on day 4 the first four days open at once. This differs from the
 * tiers above, which count from the day of purchase.
 */
const claimGift = prizes(GIFT, (role) => gifts(role).hg, (role) => {
  const { first, by } = gifts(role);
  return GIFT_DAYS.map(({ idx, d, rw }) => ({ id: idx, awards: rw, isReached: by === 1 && today(role) - first + 1 >= d, isPaid: by === 1 }));
});
on(2224, (role, { idx }) => ({ ob: claimGift(role, idx), hg: gifts(role).hg }));

// Bought two days ago, so it is day 3: the first reward is taken, and those of days 2 and 3 are
// waiting.
veteran('combineRecharge', ({ world }) => ({ rid: 2, bought: dayOf(world.now()) - 2, hg: [1] }));
veteran('combinePresent', ({ world }) => ({ first: dayOf(world.now()) - 3, dCnt: 0, s: 0, ds: 2, gcw: 0, cnt: 128, hg: [1] }));
// With day at -1 the next check of the clock signs a third day, which brings the third reward
// within reach.
veteran('combineSign', () => ({ day: -1, d: 2, hg: [1], hgb: [100] }));
// With 32 draws the steps at 10 and 30 are reached, and the second is still to be taken.
veteran('combineDraw', () => ({ n: 32, hg: [10] }));
veteran('combineGift', ({ world }) => ({ first: dayOf(world.now()) - 2, by: 1, hg: [1] }));
