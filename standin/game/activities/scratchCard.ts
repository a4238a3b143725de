/*
 * Sells scratch cards for an item and turns a random three-digit number into a prize. The number
 * decides the kind, the role's chosen reward type decides the column, and prizeOf joins both into
 * the prize id used by the tables, the counters and the client template. Scratching adds to a
 * score that places the role in two rankings, and both are paid out through the closing function
 * given to inRound. Tasks, packs and the gift at the start of a round bring in more cards. The
 * record kept by `scratching` is shared by all these parts.
 */
import type { Card, CardBand, CardTemplate, Pack, Prize, ScratchCardRecord } from '../../../src/activities/scratchCard/ScratchCardModel.ts';
import { activity, mustRun, phaseOf } from '../activities.ts';
import { type Amount, amountOf, amountsOf, grant, pay } from '../bag.ts';
import type { Neighbour } from '../crowd.ts';
import { dayOf, on, refuse, type Role, type World } from '../game.ts';
import { ranking } from '../pvp/rankings.ts';
import { veteran } from '../veteran.ts';
import { byId, eventPacks, eventTasks, inRound, payRank } from './parts.ts';

const ACTIVITY = 10035;
const CARD = 4861;
const NOT_POSSIBLE = 1001;
const TEN = 10;

/** What a number of three digits is: the first that fits. */
const KINDS: { n: string; ls: number; fits(digits: number[]): boolean }[] = [
  { n: '888', ls: 2000, fits: (digits) => digits.every((digit) => digit === 8) },
  { n: '三同号', ls: 600, fits: ([a, b, c]) => a === b && b === c },
  { n: '连号', ls: 300, fits: ([a, b, c]) => Math.abs(a - b) === 1 && b - a === c - b },
  { n: '对子', ls: 50, fits: (digits) => new Set(digits).size === 2 },
  { n: '散号', ls: 10, fits: () => true },
];
/**
 * The order of KINDS matters, since 888 would also pass as three equal digits. 321 is a run
 * because both steps are -1; 343 steps up and then down, so it falls through to the pair. The last
 * kind accepts everything, so an index is always found.
 */
const kindOf = (number: number) => KINDS.findIndex(({ fits }) => fits([...String(number)].map(Number)));

/** For each type of rewards what the kinds of numbers win, with the worth of one such prize in diamonds. */
const REWARDS = [
  { name: '英雄成长', icon: 1013, prizes: ['1214:5', '1214:2', '1213:2', '1012:8', '1012:3'], worth: [1500, 600, 200, 40, 15] },
  { name: '军械装备', icon: 4690, prizes: ['4790:5', '4790:2', '4690:2', '4590:1', '4490:2'], worth: [1500, 600, 200, 40, 15] },
  { name: '招募补给', icon: 1022, prizes: ['1022:15', '1022:6', '1022:2', '1021:3', '1021:1'], worth: [1500, 600, 200, 45, 15] },
];
/**
 * Type 2 with kind 3, the pair, gives 24. Types count from 1 and kinds from 0, and ids stay
 * distinct as long as a type has fewer than ten kinds.
 */
const prizeOf = (type: number, kind: number) => type * 10 + kind + 1;
const PRIZES: Prize[] = REWARDS.flatMap(({ prizes, worth }, at) => (
  prizes.map((prize, kind) => ({ id: prizeOf(at + 1, kind), rw: amountOf(prize) as Prize['rw'], rwv: worth[kind] }))
));
/**
 * Keys are one above the index in KINDS, matching the `ts` that a scratch returns. Card 4 maps the
 * types to prizes 14, 24 and 34.
 */
const CARDS: Record<number, Card> = Object.fromEntries(KINDS.map(({ n, ls }, kind) => (
  [kind + 1, { n, ls, rg: Object.fromEntries(REWARDS.map((_, at) => [at + 1, prizeOf(at + 1, kind)])) }]
)));

/**
 * The first digit of an id repeats the day `d` from which the task can be claimed.
 */
const TASKS = [
  { id: 101, d: 1, dc: '登录游戏', of: 'always', v: 1, lk: 0, r: amountsOf('4861:2') },
  { id: 102, d: 1, dc: '击败 20 波敌人', of: 'waveWon', v: 20, lk: 103, r: amountsOf('4861:2;1:20') },
  { id: 103, d: 1, dc: '招募英雄 3 次', of: 'drawn', v: 3, lk: 1401, r: amountsOf('4861:2') },
  { id: 201, d: 2, dc: '在商店购买 3 件物品', of: 'bought', v: 3, lk: 20006, r: amountsOf('4861:2') },
  { id: 202, d: 2, dc: '击败 60 波敌人', of: 'waveWon', v: 60, lk: 103, r: amountsOf('4861:3;1:30') },
  { id: 301, d: 3, dc: '招募英雄 10 次', of: 'drawn', v: 10, lk: 1401, r: amountsOf('4861:3') },
  { id: 302, d: 3, dc: '消耗 300 钻石', of: 'spent:1', v: 300, lk: 20006, r: amountsOf('4861:3') },
  { id: 401, d: 4, dc: '击败 150 波敌人', of: 'waveWon', v: 150, lk: 103, r: amountsOf('4861:3;1:50') },
  { id: 402, d: 4, dc: '在商店购买 10 件物品', of: 'bought', v: 10, lk: 20006, r: amountsOf('4861:4') },
  { id: 501, d: 5, dc: '招募英雄 30 次', of: 'drawn', v: 30, lk: 1401, r: amountsOf('4861:5') },
  { id: 502, d: 5, dc: '消耗 1000 钻石', of: 'spent:1', v: 1000, lk: 20006, r: amountsOf('4861:5;1:100') },
];

/**
 * `p` is a product number for payment. The 4861 of the first pack is not the card item of the same
 * number that appears in `rw`.
 */
const PACKS: (Pack & { rw: Amount[] })[] = [
  { id: 1, n: '幸运刮卡礼包', lt: 3, p: 4861, rw: amountsOf('4861:6;1:60') },
  { id: 2, n: '好运刮卡礼包', lt: 3, p: 4862, rw: amountsOf('4861:32;1:300') },
  { id: 3, n: '鸿运刮卡礼包', lt: 2, p: 4863, rw: amountsOf('4861:110;1:980;1214:2') },
];

/** The places of both rankings; the first ones ask for a score. */
const PLACES = [[1, 1, 3000], [2, 3, 2000], [4, 10, 1000], [11, 20, 0], [21, 50, 0]];
/**
 * The third band of ranking 1 gets 3000 / 3 = 1000 diamonds, ceil(1000 / 150) = 7 of item 1022 and
 * ceil(1000 / 600) = 2 of item 4790, under id 13.
 */
const placesOf = (ty: number, diamonds: number): (CardBand & { id: number; rw: Amount[] })[] => PLACES.map(([k, v, s], place) => {
  const share = diamonds / (place + 1);
  return { id: ty * 10 + place + 1, ty, n: { k, v }, s, rw: amountsOf(`1:${Math.round(share)};1022:${Math.ceil(share / 150)};4790:${Math.ceil(share / 600)}`) };
});
const BANDS = [...placesOf(0, 1200), ...placesOf(1, 3000)];

/**
 * The 19 and 20 in `ra` have to match the types in RANKINGS. Tasks go out without `of`, which
 * serves the counting on this side.
 */
const TEMPLATE: CardTemplate = {
  initVo: {
    cc: { k: CARD, v: 1 }, r: REWARDS.map((_, at) => `${at + 1},3306`).join(';'), ra: [19, 20],
    rw: REWARDS.map(({ name, icon }, at) => `${at + 1},${name},${icon}`).join(';'),
  },
  sVo: CARDS, rVo: byId(PRIZES), pVo: byId(PACKS) as CardTemplate['pVo'], kVo: byId(BANDS) as unknown as CardTemplate['kVo'],
  tVo: byId(TASKS.map(({ id, d, dc, v, lk, r }) => ({ id, d, dc, v, lk, rw: r }))) as CardTemplate['tVo'],
};

/**
 * A zeal of 0.5 gives 2400. Scores are multiples of ten, like those that cards bring.
 */
const scoreOf = ({ zeal }: Neighbour) => Math.floor(zeal * 480) * 10;
/**
 * The place in this list is the `ty` of the bands, so the two entries must keep their order. In
 * the first one, neighbours from other servers score 0.
 */
const RANKINGS = [
  { type: 19, name: '刮刮乐本服排行', of: (one: Neighbour, _: World, role: Role) => (one.sid === role.sid ? scoreOf(one) : 0) },
  { type: 20, name: '刮刮乐跨服排行', of: scoreOf },
];

const scratching = inRound(ACTIVITY, 'scratchCard', (role) => ({
  first: dayOf(phaseOf(role, ACTIVITY).since), lv: 0, hm: 0, rty: 1, cr: {} as Record<number, number>, packs: {} as Record<number, number>,
}), (role, { lv }) => {
  for (const [ty, { name, of }] of RANKINGS.entries()) {
    const bands = BANDS.filter((band) => band.ty === ty);
    payRank(role, name, lv, of, bands.map(({ n, s, rw }) => ({ from: n.k, to: Number(n.v), least: s, awards: rw })));
  }
});
/**
 * The day on which the round began counts as 1, not 0, to compare directly with the `d` of a task.
 */
const dayFor = (role: Role) => dayOf(role.world.now()) - scratching(role).first + 1;
const tasks = eventTasks(ACTIVITY, TASKS, (uml) => ({ uml }), 'round');

activity(ACTIVITY, {
  template: { n: '刮刮乐', dr: 1 },
  runs: { lasts: 7, closed: 0, every: 21 },
  begins: (role) => void grant(role, [{ k: CARD, v: 3 }]),
  record(role): ScratchCardRecord {
    const { lv, hm, rty, cr, packs } = scratching(role);
    return { cVo: TEMPLATE, lv, hm, rty, cr, od: dayFor(role), hb: packs, ml: tasks.progressOf(role) };
  },
});

on(2170, (role, { num }) => {
  mustRun(role, ACTIVITY);
  if (num !== 1 && num !== TEN) refuse(NOT_POSSIBLE);
  // Payment comes before the draw, so if it fails, no score, counter or prize has changed.
  pay(role, [{ k: CARD, v: num }]);
  const state = scratching(role);
  // The range is 100 to 999. A smaller number would have fewer than three digits, and kindOf needs
  // three.
  const ns = Array.from({ length: num }, () => 100 + Math.floor(role.world.random() * 900));
  // Prizes of the same item are added up: an 1022:6 and an 1022:2 among ten cards are granted as a
  // single 1022:8.
  const won = new Map<number, number>();
  const ts = ns.map((number) => {
    const kind = kindOf(number);
    const id = prizeOf(state.rty, kind);
    const { k, v } = PRIZES.find((prize) => prize.id === id)!.rw;
    won.set(k, (won.get(k) ?? 0) + v);
    state.cr[id] = (state.cr[id] ?? 0) + 1;
    state.lv += KINDS[kind].ls;
    // `hm` keeps the best single card, while `lv` adds up all of them.
    state.hm = Math.max(state.hm, KINDS[kind].ls);
    return kind + 1;
  });
  const ob = grant(role, [...won].map(([k, v]) => ({ k, v })));
  return { ns, ts, ob, lv: state.lv, hm: state.hm, cr: state.cr };
});

on(2171, (role, { type }) => {
  mustRun(role, ACTIVITY);
  // Types count from 1, so 0 or 4 finds no entry and is refused. The choice applies to cards
  // scratched from now on.
  if (!REWARDS[type - 1]) refuse(NOT_POSSIBLE);
  return { rty: (scratching(role).rty = type) };
});

on(2172, (role, { id }) => {
  // This checks that the task exists and its day has come; on day 2, tasks 201 and 202 join those
  // of day 1. The rest is left to `claim`.
  if (!TASKS.some((task) => task.id === id && task.d <= dayFor(role))) refuse(NOT_POSSIBLE);
  const { progress: uml, ob } = tasks.claim(role, id);
  return { uml, ob };
});

// Purchases are counted in the `packs` of the role's round record, which is also sent as `hb`.
eventPacks(
  ACTIVITY, PACKS.map(({ id, p, lt, rw }) => ({ id, pid: Number(p), limit: lt, awards: rw })),
  (role) => scratching(role).packs, (uhb) => ({ uhb }),
);

for (const { type, of } of RANKINGS) ranking(type, { own: (role) => scratching(role).lv, of });

// A start two days ago makes this day 3, so tasks up to 302 are within reach. Pack 2 has reached
// its limit of three.
veteran('scratchCard', ({ world }) => ({
  first: dayOf(world.now()) - 2, lv: 1480, hm: 600, rty: 1, cr: { 12: 1, 13: 1, 14: 8, 15: 18, 24: 4 }, packs: { 1: 1, 2: 3 },
}));
