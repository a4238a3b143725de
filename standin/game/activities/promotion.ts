/*
 * Joins sign-in days, recharge rewards and a draw for medals in one event whose ranking counts
 * draws. Payments arrive through moneyPaid, which updates the day's total, the days on which each
 * amount was reached and the list of single payments; the claims only compare these with their
 * tables. The handlers mostly go through today, which first moves the state on to the current day.
 * Rewards for single payments that were left untaken are handed over through owes, and the place
 * in the ranking is paid from the draws at the end.
 */
import type { PromoteRecord } from '../../../src/activities/promotion/PromoteModel.ts';
import { activity, isOpen, mustBeListed, mustRun, phaseOf, refresh } from '../activities.ts';
import { type Amount, amountOf, amountsOf, grant, pay } from '../bag.ts';
import type { Neighbour } from '../crowd.ts';
import { when } from '../events.ts';
import { calendarOf, daily, DAY, on, refuse, type Role } from '../game.ts';
import { ranking } from '../pvp/rankings.ts';
import { payDay } from '../social/mail.ts';
import { veteran } from '../veteran.ts';
import { byId, flagged, inRound, owes, payRank, prizes } from './parts.ts';

const ACTIVITY = 10064;
const RANKING = 26;
const NOT_POSSIBLE = 1001;
/**
 * Stands for no choice in what is sent, since 0 is a valid place in the list of final awards.
 */
const NOT_CHOSEN = -1;
const MEDAL = 4821;
const POINTS = 10;
const COST = { k: MEDAL, v: 1 };
const EXCHANGE = { k: 1, v: 60 };
const EXCHANGES = 200;
const LAST_DAY = 5;

type Awards = { k: number; v: number }[];
const awards = (text: string) => amountsOf(text) as Awards;

/**
 * The place in the list gives the day: the first entry is day 1, the fifth is LAST_DAY.
 */
const DAYS = ['4821:3;1:100', '4821:3;1022:1', '4821:4;1013:2', '4821:5;1213:1', '4821:10;1214:1;1:300'].map((r, day) => ({ d: day + 1, r: awards(r) }));

/** Days with a recharge of some amount. */
const RECHARGES = [6, 30, 98].flatMap((g, tab) => [1, 3, 5].map((d, row) => ({
  id: tab * 10 + row + 1, g, d, n: `充值满 ${d} 天`, r: awards(`4821:${(tab + 1) * (row + 2) * 2};1022:${(tab + 1) * (row + 1)};1:${g * 5 * (row + 1)}`),
})));

/**
 * The second number is how often a row can be earned, -1 meaning without limit. Medals rise by 6 a
 * row: 3 for a payment of 6, 27 for one of 328.
 */
const SINGLES = [[6, 3], [30, 3], [98, 3], [198, 2], [328, -1]].map(([g, num], row) => ({
  id: row + 1, n: `单笔充值 ${g} 元`, num, g, r: awards(`4821:${3 + row * 6};1013:${row + 1};1214:${row + 1}`),
}));

/** For the first recharge of a day. */
const RECHARGED = awards('4821:2;1:50');

/**
 * Each slot has a list with one award, the same shape as the final one, so a draw can pick from
 * both by index.
 */
const SLOTS = [
  '1213:1', '4821:1', '1022:1', '1012:10', '1072:1', '1011:10', '1:50', '1002:5', '1003:1', '1013:1', '4690:1', '1031:2',
].map((award, slot) => ({ id: slot + 1, ty: 1, awa: [amountOf(award)] as Awards }));
const FINAL = { id: 13, ty: 2, awa: awards('1214:5;4790:5;1022:10;1:1000') };
/** Of a hundred draws so many bring the final award. */
const FINAL_CHANCE = 4;

/**
 * Keyed by the number of draws, which also serves as the id when a step is claimed.
 */
const STEPS: Record<number, Awards[0]> = Object.fromEntries(
  [[10, '1022:2'], [30, '1213:3'], [60, '1013:10'], [100, '1214:3'], [200, '4790:10']].map(([draws, award]) => [draws, awards(String(award))[0]]),
);

/**
 * The count of item 1214 is rounded up: 3000 diamonds give 8, and 500 give 2.
 */
const PLACES = [[1, 1, 3000], [2, 3, 2000], [4, 10, 1200], [11, 20, 800], [21, 50, 500]]
  .map(([from, to, diamonds]) => ({ from, to, awards: amountsOf(`1:${diamonds};1214:${Math.ceil(diamonds / 400)}`) }));

/**
 * Rounded before multiplying, so invented players have multiples of ten like real ones. A zeal of
 * 0.5 gives 80 draws and 800 points.
 */
const scoreOf = ({ zeal }: Neighbour) => Math.floor(zeal * 160) * POINTS;

/**
 * cnt and drr belong to one day, while days, drc, draws and dbn go on through the round. did stays
 * undefined until a final award is chosen.
 */
const promotion = inRound(ACTIVITY, 'promotion', () => ({
  day: 0, ds: 0, lhs: [] as number[], drr: 0,
  /** Paid today; days on which each amount was reached. */
  cnt: 0, days: {} as Record<number, number>, chg: [] as number[],
  drc: [] as number[], shg: {} as Record<number, number>,
  did: undefined as number | undefined, draws: 0, ahg: [] as number[], dbn: 0, rr: [] as number[],
}), (role, { draws }) => payRank(role, '晋升排行', draws * POINTS, scoreOf, PLACES));
/**
 * Each new day adds one to ds, up to 5, and clears the day's payments. If the day that ends had a
 * payment whose gift wasn't taken, that gift goes out by mail.
 */
const today = daily(promotion, ({ ds }) => ({ ds: Math.min(LAST_DAY, ds + 1), drr: 0, cnt: 0 }), (role, { drr, cnt }) => {
  if (cnt && !drr) payDay(role, '晋升之路', RECHARGED);
});

/**
 * Cuts month and day out of the ISO form: '2024-03-07' becomes '03月07日'.
 */
const dateOf = (time: number) => calendarOf(time).toISOString().slice(5, 10).replace('-', '月') + '日';

function period(role: Role) {
  const { since, until = since + DAY } = phaseOf(role, ACTIVITY);
  return `${dateOf(since)},${dateOf(until)}`;
}

/**
 * The part of the record that changes, kept apart from conf so that a payment can send it alone.
 */
function stateOf(role: Role): PromoteRecord {
  const { ds, lhs, drr, cnt, days, chg, drc, shg, did, draws, ahg, dbn, rr } = today(role);
  return { ds, lhs, hrc: cnt > 0 ? 1 : 0, drr, cnt, chs: days, cif: days, chg, drc, shg, did: did ?? NOT_CHOSEN, dc: draws, ahg, dbn, rr, sc: draws * POINTS };
}

activity(ACTIVITY, {
  template: { n: '晋升之路', dr: 1 },
  runs: { lasts: 7, closed: 0, every: 21 },
  record: (role): PromoteRecord => ({
    conf: {
      init: {
        ic: 'jszl_img_qd_png;jszl_img_lc_png;jszl_img_db_png;jszl_img_bk_png', cc: 'jszl_fonts_qd_png;jszl_fonts_lc_png;jszl_fonts_db_png;jszl_fonts_bk_png',
        oi: '8001;8002;8003;8004', dc: COST, ex: EXCHANGE, exl: EXCHANGES, alw: STEPS, dr: awards('4821:2;1:50'), ra: String(RANKING), st: period(role),
      },
      sig: Object.fromEntries(DAYS.map((day) => [day.d, day])), sin: byId(SINGLES), con: byId(RECHARGES), dra: byId([...SLOTS, FINAL]),
      ran: Object.fromEntries(PLACES.map(({ from, to, awards: rw }, place) => [place + 1, { n: { k: from, v: to }, rw: rw as Awards }])),
    },
    ...stateOf(role),
  }),
});

when('moneyPaid', (role, { price }) => {
  if (!isOpen(role, ACTIVITY)) return;
  const state = today(role);
  // Every amount stands in three rows, and without the set one day would be counted three times.
  for (const g of new Set(RECHARGES.map((row) => row.g))) {
    // Counts a day only at the payment that crosses the amount. With 6 paid today, another 30
    // crosses 30 but not 6 again; a first payment of 98 crosses all three. This needs the total
    // from before the payment, so cnt is raised afterwards.
    if (state.cnt < g && state.cnt + price >= g) state.days[g] = (state.days[g] ?? 0) + 1;
  }
  state.cnt += price;
  state.drc.push(price);
  refresh(role, ACTIVITY, stateOf(role));
});

/** Days are counted when they are played: the one on which the event has gone isn't. */
const claimDay = prizes(ACTIVITY, (role) => promotion(role).lhs, (role) => DAYS.map(({ d, r }) => ({ id: d, awards: r, isReached: d <= promotion(role).ds })));
// The claim comes first in the object, so lhs already contains the day just taken.
on(2250, (role, { id }) => ({ ob: claimDay(role, id), lhs: today(role).lhs }));

const claimRecharged = flagged(ACTIVITY, (role) => ({ awards: RECHARGED, isReached: today(role).cnt > 0 }), today, 'drr');
on(2251, (role) => ({ ob: claimRecharged(role), drr: 1 }));

/**
 * Three days of at least 6 reach the rows for 1 and 3 days, but not the one for 5. The days
 * needn't follow one another.
 */
const claimRecharges = prizes(ACTIVITY, (role) => today(role).chg, (role) => (
  RECHARGES.map(({ id, g, d, r }) => ({ id, awards: r, isReached: (today(role).days[g] ?? 0) >= d }))
));
on(2252, (role, { id }) => ({ ob: claimRecharges(role, id), chg: today(role).chg }));

/** How often a single payment has earned something that wasn't taken yet. */
function waiting(role: Role, { id, g, num }: (typeof SINGLES)[number]): number {
  const { shg, drc } = today(role);
  // One payment counts for every row it is large enough for: 98 earns the rows of 6, 30 and 98.
  // With payments of 6, 30, 30 and 98 and one reward taken, the row of 30 has min(3, 3) - 1 = 2
  // waiting.
  const earned = drc.filter((paid) => paid >= g).length;
  return (num < 0 ? earned : Math.min(num, earned)) - (shg[id] ?? 0);
}
on(2253, (role, { id }) => {
  mustBeListed(role, ACTIVITY);
  const row = SINGLES.find((one) => one.id === id) ?? refuse(NOT_POSSIBLE);
  if (waiting(role, row) < 1) refuse(NOT_POSSIBLE);
  const { shg } = today(role);
  shg[id] = (shg[id] ?? 0) + 1;
  return { shg, ob: grant(role, row.r) };
});
// Hands over what is still waiting and books it as taken in the same step, so a second call finds
// nothing. A row with two waiting puts its awards in twice.
owes(ACTIVITY, (role) => SINGLES.flatMap((row) => {
  const left = Math.max(0, waiting(role, row));
  const { shg } = today(role);
  shg[row.id] = (shg[row.id] ?? 0) + left;
  return Array.from({ length: left }, () => row.r).flat();
}));

on(2254, (role, { num }) => {
  mustRun(role, ACTIVITY);
  const state = today(role);
  // A final award must be chosen first, because any draw may hit it and needs the index.
  if (state.did === undefined || (num !== 1 && num !== 10)) refuse(NOT_POSSIBLE);
  pay(role, [{ k: MEDAL, v: num * COST.v }]);
  const ris: number[] = [];
  const won: Amount[] = [];
  for (let draw = 0; draw < num; draw++) {
    // The first random number decides on the final award, the second picks among the twelve slots.
    // Each slot thus comes up in 8 of 100 draws; earlier draws have no influence.
    const isFinal = role.world.random() * 100 < FINAL_CHANCE;
    const slot = isFinal ? FINAL : SLOTS[Math.floor(role.world.random() * SLOTS.length)];
    ris.push(slot.id);
    // Index 0 is the only award of an ordinary slot; the final one gives what did points to.
    won.push(slot.awa[isFinal ? state.did! : 0]);
  }
  state.draws += num;
  return { dc: state.draws, sc: state.draws * POINTS, ris, ob: grant(role, won) };
});

const claimStep = prizes(ACTIVITY, (role) => today(role).ahg, (role) => (
  Object.entries(STEPS).map(([at, award]) => ({ id: Number(at), awards: [award], isReached: today(role).draws >= Number(at) }))
));
on(2255, (role, { cnt }) => ({ ob: claimStep(role, cnt), ahg: today(role).ahg }));

on(2256, (role, { idx }) => {
  mustRun(role, ACTIVITY);
  // Valid are 0 to 3. The choice can be changed between draws and applies to the draws that
  // follow.
  if (!FINAL.awa[idx]) refuse(NOT_POSSIBLE);
  return { did: (today(role).did = idx) };
});

on(2267, (role, { id }) => {
  const { rr } = today(role);
  // Adding an id twice changes nothing, so the call can be repeated.
  if (!rr.includes(id)) rr.push(id);
  return { rr };
});

on(2268, (role, { num }) => {
  mustRun(role, ACTIVITY);
  const state = today(role);
  // dbn isn't cleared with the day, so the 200 medals are the limit for the round. Three medals
  // cost 180 of item 1.
  if (!Number.isInteger(num) || num < 1 || state.dbn + num > EXCHANGES) refuse(NOT_POSSIBLE);
  pay(role, [{ k: EXCHANGE.k, v: EXCHANGE.v * num }]);
  state.dbn += num;
  return { dbn: state.dbn, ob: grant(role, [{ k: MEDAL, v: num }]) };
});

ranking(RANKING, { own: (role) => promotion(role).draws * POINTS, of: scoreOf });

veteran('promotion', () => ({
  ds: 2, lhs: [1, 2], cnt: 36, days: { 6: 3, 30: 1 }, chg: [1], drc: [6, 30, 30, 98], shg: { 1: 3, 2: 1 }, did: 0, draws: 34, ahg: [10], rr: [2, 3, 4],
}));
