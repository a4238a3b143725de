/*
 * Runs a board game in which dice move a role around thirty cells, with a treasury, chests for
 * distance and a ranking by steps. Each kind of throw goes through walk, which moves the role and
 * works out the winnings, and then told, which grants them and reports the new position and rank.
 * Dice come back with time, but only when refillOf is asked; it books those due and gives the time
 * to the next. Daily counters are read through today, the rest of the shared state through stars.
 */
import type { Cell, Gift, RichStarRecord, StarTemplate } from '../../../src/activities/richStar/RichStarModel.ts';
import { activity, mustRun } from '../activities.ts';
import { type Amount, amountOf, amountsOf, grant, owned, pay } from '../bag.ts';
import type { Neighbour } from '../crowd.ts';
import { daily, dayOf, on, refuse, type Role } from '../game.ts';
import { player } from '../player.ts';
import { ranking, rankPage } from '../pvp/rankings.ts';
import { veteran } from '../veteran.ts';
import { byId, eventPacks, eventTasks, inRound, payRank, prizes } from './parts.ts';

const ACTIVITY = 10047;
const RANKING = 24;
const NOT_POSSIBLE = 1001;
const DIE = 4811;
const REMOTE = 4812;
const TICKET = 4813;
/**
 * The limit for dice that come back with time. Dice that are bought or won may go beyond it.
 */
const MOST_DICE = 12;
const REFILL_MS = 20 * 60_000;
const FULL = -1;
const ALL = 1;
const TEN = 10;

/** What lies on the board; "?" doubles what the next six cells bring. */
const BOARD = [
  '1002:1', '4813:2', '1001:5', '1:10', '?', '1012:5', '1002:1', '4813:3', '1002:3', '1011:5',
  '4812:1', '1002:2', '?', '1072:1', '1:20', '1213:1', '1031:2', '4813:4', '1013:1', '?',
  '1002:2', '1012:8', '1022:1', '4813:3', '1:15', '?', '1002:4', '1214:1', '4811:1', '4813:5',
];
/**
 * A surprise cell has no r, and walk tells it from the others by that.
 */
const CELLS: Cell[] = BOARD.map((reward, place) => (
  reward === '?' ? { id: place + 1, t: 2, ic: '' } : { id: place + 1, t: 1, r: [amountOf(reward)] as Cell['r'] }
));

/** The treasury: ten rewards of each kind. */
const KINDS = { 1: '英雄成长', 2: '军械装备', 3: '招募补给', 4: '金币物资' };
/**
 * Ids are the kind times 100 plus the place, from 101 to 110 for the first kind and 401 to 410 for
 * the last.
 */
const TREASURY = [
  ['1213:1', '1012:20', '1011:15', '1013:2', '1002:10', '1012:10', '1011:10', '1013:1', '1001:20', '1214:1'],
  ['4590:5', '4490:20', '4690:3', '4490:10', '4590:3', '4490:15', '4790:1', '4490:10', '4590:4', '4690:5'],
  ['1022:2', '1072:2', '1022:1', '1021:5', '1072:1', '1021:3', '1022:1', '1021:4', '1072:3', '1022:5'],
  ['1081:2', '1:50', '1081:1', '1031:5', '1081:1', '1:30', '1081:1', '1031:3', '1081:1', '1:200'],
].flatMap((rewards, kind) => rewards.map((rw, place) => ({ id: (kind + 1) * 100 + place + 1, t: kind + 1, rw: amountOf(rw) as { k: number; v: number } })));

const STEPS = [
  { id: 1, num: 100, s: 'good_chest_green_png', rw: amountsOf('4811:5;1:50') },
  { id: 2, num: 200, s: 'good_chest_blue_png', rw: amountsOf('4812:2;1013:2') },
  { id: 3, num: 300, s: 'good_chest_purple_png', rw: amountsOf('4813:20;1:150') },
  { id: 4, num: 400, s: 'good_chest_gold_png', rw: amountsOf('1214:3;1022:5;1:500') },
];

/**
 * The last task measures through a function because today is declared further down and its value
 * changes with every walk.
 */
const TASKS = [
  { id: 1, desc: '登录游戏', of: 'always', v: 1, link: 0, unl: 0, r: amountsOf('4811:3') },
  { id: 2, desc: '击败 20 波敌人', of: 'waveWon', v: 20, link: 103, unl: 0, r: amountsOf('4811:2;4813:2') },
  { id: 3, desc: '招募英雄 3 次', of: 'drawn', v: 3, link: 1401, unl: 0, r: amountsOf('4811:2;4813:3') },
  { id: 4, desc: '在商店购买 3 件物品', of: 'bought', v: 3, link: 20006, unl: 0, r: amountsOf('4811:2') },
  { id: 5, desc: '消耗 200 钻石', of: 'spent:1', v: 200, link: 20006, unl: 0, r: amountsOf('4812:1;4813:5') },
  { id: 6, desc: '在环球之星中走 30 步', of: (role: Role) => today(role).walked, v: 30, link: 6701, unl: 0, r: amountsOf('4811:2;4813:5') },
];

/**
 * pt tells how a gift is had: -1 is free, 1 costs the amount written in pid, 2 is a product bought
 * with money whose number is pid. Gifts with a bt of 3 start again each day.
 */
const GIFTS: (Omit<Gift, 'aw'> & { aw: Amount[] })[] = [
  { id: 1, name: '每日骰子', num: 1, bt: 3, pt: -1, aw: amountsOf('4811:2;4813:1') },
  { id: 2, name: '星券礼包', num: 3, bt: 3, pt: 1, pid: '1:60', aw: amountsOf('4813:10') },
  { id: 3, name: '遥控礼包', num: 5, bt: 2, pt: 1, pid: '1:120', aw: amountsOf('4812:2;4811:3') },
  { id: 4, name: '环游启程礼包', num: 2, bt: 2, pt: 2, pid: 4811, aw: amountsOf('4811:10;4813:10;1:60') },
  { id: 5, name: '环游加速礼包', num: 3, bt: 2, pt: 2, pid: 4812, aw: amountsOf('4812:5;4811:20;1:300') },
  { id: 6, name: '环游至尊礼包', num: 2, bt: 2, pt: 2, pid: 4813, aw: amountsOf('4812:15;4813:80;1214:2;1:980') },
];

/** Prizes of the ranks; -1: down to the last. */
const PLACES = [[1, 1, 3000], [2, 3, 2000], [4, 10, 1200], [11, 20, 800], [21, 50, 500], [51, -1, 200]]
  .map(([from, to, diamonds]) => ({ from, to, awards: amountsOf(`1:${diamonds};1022:${diamonds / 100};4790:${Math.ceil(diamonds / 200)}`) }));

/** Number of throws that can be bought at each VIP level; higher ones have the last. */
const THROWS = [20, 25, 25, 30, 30, 40, 40, 40, 60];
/**
 * The price of each further die; from the seventh on it stays at the last one.
 */
const PRICES = [20, 20, 30, 30, 40, 40, 50].map((v) => ({ k: 1, v }));

/**
 * The fixed part of the record. Keys of nb begin at 0, so they match VIP levels, while those of nc
 * begin at 1.
 */
const TEMPLATE: StarTemplate = {
  ivo: {
    ni: { k: DIE, v: 1 }, pi: { k: REMOTE, v: 1 }, nn: { k: MOST_DICE }, nb: Object.fromEntries(THROWS.entries()),
    nc: Object.fromEntries(PRICES.map((price, place) => [place + 1, price])), dc: { k: TICKET, v: 10 }, dt: KINDS, ra: [RANKING],
    rl: '掷骰子绕环球一圈又一圈，停在哪一格，就赢得哪一格的奖励。\n停在惊喜格上，接下来六格的奖励翻倍。\n骰子会随时间补充，也可以购买，或由每日任务获得。遥控骰子可以选定步数。\n累计步数达到要求，可以领取路上的宝箱。\n活动结束后，按步数的最终排名以邮件发放奖励。',
  },
  rmvo: byId(CELLS), dvo: byId(TREASURY), cvo: byId(STEPS) as StarTemplate['cvo'], gvo: byId(GIFTS) as StarTemplate['gvo'],
  tvo: byId(TASKS.map(({ id, desc, v, link, unl, r }) => ({ id, desc, value: v, link, unl, rw: r }))) as StarTemplate['tvo'],
  rvo: byId(PLACES.map(({ from, to, awards }, place) => ({ id: place + 1, r: `${from},${to}`, rw: awards }))) as StarTemplate['rvo'],
};

const stepsOf = ({ zeal }: Neighbour) => Math.floor(zeal * 620);

/**
 * cp is 0 before the first throw and from 1 to 30 afterwards. mn adds up the steps of the round,
 * walked only those of the day. nd is 1 while the next winnings are to be doubled.
 */
const stars = inRound(ACTIVITY, 'richStar', () => ({
  cp: 0, nd: 0, sk: 0, td: 0, mn: 0, nrw: [] as number[], hbn: 0, rwt: 0, rg: [] as number[],
  packs: {} as Record<number, number>, day: 0, walked: 0,
  /** When the next die comes back; 0: there are enough. */
  refill: 0,
}), (role, { mn }) => payRank(role, '环球之星排行', mn, stepsOf, PLACES.map((place) => ({ ...place, to: place.to < 0 ? Infinity : place.to }))));
const isDaily = (id: string) => GIFTS.some((gift) => gift.id === Number(id) && gift.bt === 3);
/**
 * Only gifts 1 and 2 are forgotten with the day; the counts of the others last for the round. The
 * keys of packs are text, so isDaily turns them into numbers first.
 */
const today = daily(stars, ({ packs }) => ({ packs: Object.fromEntries(Object.entries(packs).filter(([id]) => !isDaily(id))), walked: 0 }));
const tasks = eventTasks(ACTIVITY, TASKS, (um) => ({ um }));

/** Dice come back until there are enough. Answers when the next one does. */
function refillOf(role: Role): number {
  const state = stars(role);
  const now = role.world.now();
  let held = Number(owned(role, DIE));
  // With twelve or more the wait is called off; below that a running wait is kept and a missing
  // one begins now.
  if (held >= MOST_DICE) state.refill = 0;
  else state.refill ||= now + REFILL_MS;
  let come = 0;
  // Makes up for the whole time away. With 10 dice and the next due 45 minutes ago, one came then
  // and one 25 minutes ago; that makes 12 and ends the wait. Each new moment is counted from the
  // last one and not from now, so with 9 dice and one due 5 minutes ago the next comes in 15
  // minutes.
  while (state.refill && state.refill <= now) {
    come++;
    state.refill = ++held < MOST_DICE ? state.refill + REFILL_MS : 0;
  }
  if (come) grant(role, [{ k: DIE, v: come }]);
  return state.refill ? state.refill - now : FULL;
}

function rankOf(role: Role) {
  const { mn } = stars(role);
  // Asks with the steps just read, and uses nothing of the page but the role's own rank.
  return { stn: mn, rk: rankPage(role, { own: () => mn, of: stepsOf }, 1, 1).me.r };
}

activity(ACTIVITY, {
  template: { n: '环球之星', dr: 1 },
  runs: { lasts: 7, closed: 0, every: 21 },
  // Starts with a full set of dice, so no wait begins until one is thrown.
  begins: (role) => void grant(role, [{ k: DIE, v: MOST_DICE }, { k: REMOTE, v: 1 }]),
  record(role): RichStarRecord {
    const { cp, nd, sk, td, mn, nrw, hbn, rwt, rg, packs } = today(role);
    return { vo: TEMPLATE, cp, nd, sk, td, mn, nrw, hbn, rwt, rg, gb: packs, ms: tasks.progressOf(role), fncd: refillOf(role), ...rankOf(role) };
  },
});

/** Walks, and wins what lies there. */
function walk(role: Role, steps: number): Amount[] {
  const state = today(role);
  // Shifted by one because cells count from 1: from 28 with 5 steps, 32 % 30 + 1 gives cell 3, and
  // cell 30 is reached as 30, not 0.
  state.cp = ((state.cp + steps - 1) % CELLS.length) + 1;
  state.mn += steps;
  state.walked += steps;
  const { r } = CELLS[state.cp - 1];
  // Has to be read before nd is set anew below. An ordinary cell uses the doubling up; a surprise
  // cell brings nothing and sets it. Going from cell 20 to cell 26 keeps it at 1, so two surprises
  // still only double.
  const times = state.nd ? 2 : 1;
  state.nd = r ? 0 : 1;
  return (r ?? []).map(({ k, v }) => ({ k, v: Number(v) * times }));
}

function told(role: Role, won: Amount[]) {
  const { cp, nd, mn } = stars(role);
  // Added up by kind, so ten throws that bring the same item several times are granted and shown
  // as one amount.
  const sums = new Map<number, number>();
  for (const { k, v } of won) sums.set(k, (sums.get(k) ?? 0) + Number(v));
  const ob = grant(role, [...sums].map(([k, v]) => ({ k, v })));
  return { cp, nd, mn, ob, ...rankOf(role) };
}

const thrown = (role: Role) => 1 + Math.floor(role.world.random() * 6);

on(2210, (role) => {
  mustRun(role, ACTIVITY);
  pay(role, [{ k: DIE, v: 1 }]);
  const dn = thrown(role);
  // The walk is done before told reads the position, and fncd comes last so that a die won on the
  // way is already counted.
  return { dn, ...told(role, walk(role, dn)), fncd: refillOf(role) };
});

on(2211, (role, { num }) => {
  mustRun(role, ACTIVITY);
  if (!Number.isInteger(num) || num < 1 || num > 6) refuse(NOT_POSSIBLE);
  pay(role, [{ k: REMOTE, v: 1 }]);
  // The chosen steps need no die, and winnings and doubling work as with a throw.
  return { dn: num, ...told(role, walk(role, num)) };
});

on(2238, (role) => {
  mustRun(role, ACTIVITY);
  pay(role, [{ k: DIE, v: TEN }]);
  const tdn = Array.from({ length: TEN }, () => thrown(role));
  // The throws are walked one after the other, so a surprise hit by the third doubles the fourth.
  // If the last one hits it, the doubling waits for the next throw.
  return { tdn, ...told(role, tdn.flatMap((steps) => walk(role, steps))), fncd: refillOf(role) };
});

on(2207, (role, { skip }) => ({ sk: (stars(role).sk = skip ? 1 : 0) }));
on(2237, (role, { f }) => ({ td: (stars(role).td = f ? 1 : 0) }));
on(2208, (role) => ({ fncd: refillOf(role) }));
on(2225, rankOf);

on(2209, (role, { num }) => {
  mustRun(role, ACTIVITY);
  const state = stars(role);
  const numbers = TEMPLATE.ivo.nb;
  // Levels 0 to 8 have their own number; a higher one finds nothing and takes the last, which is
  // 60.
  const most = numbers[player(role).vip] || Object.values(numbers).at(-1)!;
  if (!Number.isInteger(num) || num < 1 || state.hbn + num > most) refuse(NOT_POSSIBLE);
  // Each die has its own price by how many were bought before. With 5 bought, 3 more fall on
  // places 5, 6 and 6 and cost 40 + 50 + 50 = 140. hbn isn't cleared with the day, so price and
  // limit run through the round.
  const places = Array.from({ length: num }, (_, place) => Math.min(state.hbn + place, PRICES.length - 1));
  pay(role, [{ k: 1, v: places.reduce((sum, place) => sum + PRICES[place].v, 0) }]);
  state.hbn += num;
  return { hbn: state.hbn, ob: grant(role, [{ k: DIE, v: num }]) };
});

on(2205, (role, { tid }) => {
  const { progress: um, ob } = tasks.claim(role, tid);
  return { um, ob };
});

const claimStep = prizes(ACTIVITY, (role) => stars(role).nrw, (role) => (
  STEPS.map(({ id, num, rw }) => ({ id, awards: rw, isReached: stars(role).mn >= num }))
));
on(2212, (role, { id }) => ({ ob: claimStep(role, id), nrw: stars(role).nrw }));

on(2206, (role, { id }) => {
  mustRun(role, ACTIVITY);
  const { packs } = today(role);
  // Products bought with money are refused here; they come through eventPacks and count in the
  // same packs.
  const gift = GIFTS.find((one) => one.id === id && one.pt !== 2) ?? refuse(NOT_POSSIBLE);
  if ((packs[id] ?? 0) >= gift.num) refuse(NOT_POSSIBLE);
  if (gift.pt === 1) pay(role, [amountOf(String(gift.pid))]);
  packs[id] = (packs[id] ?? 0) + 1;
  return { gb: packs, ob: grant(role, gift.aw) };
});

on(2214, (role, { type }) => {
  mustRun(role, ACTIVITY);
  const state = stars(role);
  // A kind can't be exchanged for another until all its rewards are drawn, which sets rwt back to
  // 0.
  if (state.rwt || !(type in KINDS)) refuse(NOT_POSSIBLE);
  state.rwt = type;
  return { rwt: type, rg: state.rg };
});

on(2213, (role, { f }) => {
  mustRun(role, ACTIVITY);
  const state = stars(role);
  // With no kind chosen rwt is 0, no reward matches, and the draw is refused.
  const left = TREASURY.filter(({ id, t }) => t === state.rwt && !state.rg.includes(id));
  if (!left.length) refuse(NOT_POSSIBLE);
  // Chosen before the payment because the price depends on the number: with 7 left, taking all
  // costs 70 tickets and a single one costs 10.
  const won = f === ALL ? left : [left[Math.floor(role.world.random() * left.length)]];
  pay(role, [{ k: TICKET, v: TEMPLATE.ivo.dc.v * won.length }]);
  const isEmpty = won.length === left.length;
  // The last reward clears both the kind and the list, so the next choice starts with ten rewards
  // again, even for the same kind.
  Object.assign(state, isEmpty ? { rwt: 0, rg: [] } : { rg: [...state.rg, ...won.map(({ id }) => id)] });
  return { rwt: state.rwt, rg: state.rg, ob: grant(role, won.map(({ rw }) => rw)) };
});

eventPacks(
  ACTIVITY, GIFTS.filter(({ pt }) => pt === 2).map(({ id, pid, num, aw }) => ({ id, pid: Number(pid), limit: num, awards: aw })),
  (role) => stars(role).packs, (packs) => ({ gb: packs }),
);

ranking(RANKING, { own: (role) => stars(role).mn, of: stepsOf });

// With kind 1 chosen and three of its ids drawn, seven rewards are left; of the chests only the
// first is taken.
veteran('richStar', ({ world }) => ({
  cp: 8, nd: 0, mn: 186, nrw: [1], hbn: 4, rwt: 1, rg: [102, 105, 107], packs: { 1: 1, 4: 2 }, day: dayOf(world.now()), walked: 22,
}));
