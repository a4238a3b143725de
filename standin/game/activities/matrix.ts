/*
 * Runs an event in which a role walks through five floors of a six by six grid, paying passes to
 * open cells and gaining goods and points. The tables at the top build both the client's template
 * and the rules that the handlers check. One state for each round holds the place, points, packs
 * and claimed rewards; a part of it begins anew with each floor and one counter with each day.
 * When the round ends, the points are ranked and prizes mailed.
 */
import type { MatrixEvent, MatrixGift, MatrixRecord, MatrixTemplate } from '../../../src/activities/matrix/MatrixModel.ts';
import { activity, isListed, mustRun } from '../activities.ts';
import { type Amount, amountOf, amountsOf, grant, pay } from '../bag.ts';
import type { Neighbour } from '../crowd.ts';
import { daily, on, refuse, type Role, type World } from '../game.ts';
import { sellsWhile } from '../inventory/shops.ts';
import { worthOf } from '../inventory/worth.ts';
import { ranking } from '../pvp/rankings.ts';
import { veteran } from '../veteran.ts';
import { byId, eventPacks, eventTasks, inRound, payRank, prizes } from './parts.ts';

const ACTIVITY = 10039;
const PASS = 4896;
const SIZE = 6;
const NOT_POSSIBLE = 1001;
const Type = { rock: 1, path: 2, goods: 3, chest: 4, depot: 5, radar: 6, enemy: 7, ally: 10, pit: 11 } as const;

const passes = (v: number) => [{ k: PASS, v }];
type Awards = NonNullable<MatrixEvent['item']>[string];
/**
 * The first award goes under key 1, the second under key 2 and so on, in the order of `KINDS`.
 * `rwT` later picks one of them.
 */
const byType = (...awards: string[]) => Object.fromEntries(awards.map((award, at) => [at + 1, amountsOf(award) as Awards]));
const goods = (id: number, ic: string): MatrixEvent => ({ id, t: Type.goods, it: 1, ic, cost: passes(1), item: byType(ic, ic, ic, ic) });

const KINDS = ['英雄成长', '军械装备', '招募补给', '金币物资'];
const EVENTS: MatrixEvent[] = [
  { id: 1, t: Type.rock, it: 0 }, { id: 2, t: Type.path, it: 0 }, { id: 3, t: Type.pit, it: 0 },
  goods(11, '1002:1'), goods(12, '1012:3'), goods(13, '1:15'), goods(14, '4897:5'),
  {
    id: 21, t: Type.chest, it: 2, ic: 'good_chest_blue_png', cost: passes(2), n: '遗落的军火箱', desc: '箱子上的封条完好无损，里面的物资还能用。',
    item: byType('1213:1', '4590:2', '1022:1', '1081:1'),
  },
  {
    id: 22, t: Type.depot, it: 2, ic: 'good_supply_png', cost: passes(1), n: '秘密补给点', desc: '前哨留下的补给点，取走物资继续前进。',
    item: byType('1012:8', '4490:5', '1021:2', '1003:1'),
  },
  {
    id: 23, t: Type.radar, it: 2, ic: 'good_radio_png', cost: passes(2), n: '通讯站', desc: '修复通讯站，本层的地形将一览无余。',
    item: byType('4897:10', '4897:10', '4897:10', '4897:10'),
  },
  {
    id: 31, t: Type.enemy, it: 3, ic: 310030, cost: passes(3), n: '哨戒炮台', desc: '一座自动炮台守住了去路，击毁它才能通过。',
    item: byType('1214:1', '4690:2', '1022:2', '1:80'),
  },
  {
    id: 32, t: Type.ally, it: 3, ic: 210020, cost: [], n: '失散的战友', desc: '他和队伍失散多日，愿意把手中的物资交给你。',
    item: byType('4896:3', '4896:3', '4896:3', '4896:3'),
  },
];
/**
 * Where a sign has several events, the position of the cell and the floor choose among them.
 */
const EVENT_OF: Record<string, number[]> = { '#': [1], '.': [2], S: [2], o: [3], s: [11, 12, 13, 14], c: [21, 22], r: [23], e: [31], a: [32] };
const POINTS: Record<number, number> = { [Type.goods]: 10, [Type.chest]: 30, [Type.depot]: 20, [Type.radar]: 30, [Type.enemy]: 50, [Type.ally]: 20 };

/** One line for each group of cells; S is where the way begins. */
const LAYOUTS = [
  ['oscs#c', 's.se.s', 'csS.sa', '#es.cs', 's.sr#s', 'ocses#'],
  ['#sesc#', 's.s#.s', 'cs.sse', 'e#sS.s', 'sa.rs#', 'oscs.c'],
  ['cs#sec', 's.es.s', '#sS.so', 'cs.#as', 'se.srs', 'osc#se'],
].map((lines) => [...lines.join('')]);
/**
 * Five floors share three layouts, so the fourth looks like the first, but `at` shifts the events:
 * the second cell, an `s`, holds event 12 on floor 1 and event 11 on floor 4. Cells count from 1,
 * as does `start`. `con` is how many cells must be explored, and `add` raises the points by a
 * tenth for each floor after the first.
 */
const FLOORS = [10, 12, 14, 16, 18].map((con, at) => {
  const cells = LAYOUTS[at % LAYOUTS.length];
  const mat = Object.fromEntries(cells.map((sign, cell) => [cell + 1, EVENT_OF[sign][(cell + at) % EVENT_OF[sign].length]]));
  return { l: at + 1, row: SIZE, col: SIZE, mat, con, add: at / 10, start: cells.indexOf('S') + 1 };
});
/**
 * Answers undefined for a cell outside the grid, which callers rely on. The floor itself must
 * exist.
 */
const eventAt = (floor: number, cell: number) => EVENTS.find(({ id }) => id === FLOORS[floor - 1].mat[cell]);

const REWARDS = ['4896:5;1:100', '1022:3;1:150', '1213:3;1:200', '1214:2;1:300', '1214:5;1:800']
  .map((reward, at) => ({ id: at + 1, l: at + 1, reward: amountsOf(reward) as Awards }));

const TASKS = [
  { id: 1, desc: '登录游戏', of: 'always', v: 1, link: 0, r: amountsOf('4896:4') },
  { id: 2, desc: '击败 20 波敌人', of: 'waveWon', v: 20, link: 103, r: amountsOf('4896:3') },
  { id: 3, desc: '招募英雄 3 次', of: 'drawn', v: 3, link: 1401, r: amountsOf('4896:3') },
  { id: 4, desc: '在商店购买 3 件物品', of: 'bought', v: 3, link: 20006, r: amountsOf('4896:2') },
  { id: 5, desc: '消耗 200 钻石', of: 'spent:1', v: 200, link: 20006, r: amountsOf('4896:4;4897:10') },
  { id: 6, desc: '在迷阵中探索 8 格', of: (role: Role) => today(role).explored, v: 8, link: 6501, r: amountsOf('4896:2;4897:10') },
];

/** Diamonds for one pass or badge, as the packs for diamonds sell them. */
const PRICES = { [PASS]: 16, 4897: 2 };
/**
 * `t` decides how a pack is had: -1 is free, 1 costs the amount written in `pid`, and 2 is sold as
 * the product numbered `pid`. `ti` is how often it can be had in a round.
 */
const gift = (id: number, t: number, ti: number, n: string, rw: string, pid?: number | string): MatrixGift => (
  { id, t, ti, n, pid, vd: t === 2 ? worthOf(amountsOf(rw), PRICES) : undefined, rw: { 0: amountsOf(rw) as Awards } }
);
const GIFTS = [
  gift(1, -1, 1, '探索物资', '4896:5'), gift(2, 1, 5, '应急通行令', '4896:5', '1:80'), gift(3, 1, 3, '徽记补给', '4897:60', '1:120'),
  gift(4, 2, 3, '突围启程', '4896:10;1:60', 4896), gift(5, 2, 3, '突围加速', '4896:40;1:300', 4897),
  gift(6, 2, 2, '突围至尊', '4896:120;4897:300;1:980', 4898),
];
const awardsOf = ({ rw }: MatrixGift): Amount[] => rw[0];

const PLACES = [[1, 1], [2, 3], [4, 10], [11, 20], [21, 50]];
/**
 * `ty` is the place of the matching ranking in `RANKINGS`, so both lists must keep the same order.
 * The prize is divided by the place of the band: 1200, 600, 400, 300 and 240 for the first
 * ranking. The third band's 400 also brings 3 of item 1022, as 400 / 150 is rounded up.
 */
const BANDS = [1200, 3000].flatMap((diamonds, ty) => PLACES.map(([from, to], place) => {
  const share = diamonds / (place + 1);
  return { id: ty * 10 + place + 1, ty, from, to, awards: amountsOf(`1:${Math.round(share)};1022:${Math.ceil(share / 150)}`) };
}));

/**
 * `start` is taken out of the floors sent here; the client learns the position from `cp` instead.
 */
const TEMPLATE: MatrixTemplate = {
  ivo: { ra: [21, 23], shop: 15004, type: KINDS.map((v, at) => ({ k: at + 1, v })) },
  mvo: Object.fromEntries(FLOORS.map(({ start: _, ...floor }) => [floor.l, floor])), evo: byId(EVENTS), lrvo: byId(REWARDS), gvo: byId(GIFTS),
  tvo: byId(TASKS.map(({ id, desc, v, link, r }) => ({ id, desc, value: v, link, unl: 0, rw: r as Awards }))),
  rvo: byId(BANDS.map(({ id, ty, from, to, awards }) => ({ id, ty, n: from === to ? from : `${from}:${to}`, rw: awards as Awards }))),
};

/** Those that really lie beside it. */
const besides = (cell: number) => [
  ...((cell - 1) % SIZE ? [cell - 1] : []), ...(cell % SIZE ? [cell + 1] : []), cell - SIZE, cell + SIZE,
].filter((one) => one >= 1 && one <= SIZE * SIZE);

/** Paths that begin beside a cell are free with it. */
function open(floor: number, deals: number[], cell: number): number[] {
  // Ends the recursion: two paths side by side would otherwise open each other for ever. On floor
  // 1 the start at 15 brings path 16, and that one brings path 22, so `deals` begins as 15, 16,
  // 22.
  if (deals.includes(cell)) return deals;
  deals.push(cell);
  for (const next of besides(cell)) if (eventAt(floor, next)?.t === Type.path) open(floor, deals, next);
  return deals;
}
/**
 * All that begins anew on a floor. Points and the chosen kind of reward are left out, so they
 * outlast it.
 */
const enter = (lv: number) => ({ lv, cp: FLOORS[lv - 1].start, time: 0, alv: 0, deals: open(lv, [], FLOORS[lv - 1].start) });

const scoreOf = ({ zeal }: Neighbour) => Math.floor(zeal * 260) * 10;
const RANKINGS = [
  { type: 21, name: '迷阵本服排行', of: (one: Neighbour, _: World, role: Role) => (one.sid === role.sid ? scoreOf(one) : 0) },
  { type: 23, name: '迷阵跨服排行', of: scoreOf },
];
/**
 * `rwT` starts at 1, so the first floor gives the first kind of reward before the role has chosen
 * any.
 */
const walking = inRound(ACTIVITY, 'matrix', () => ({
  ...enter(1), sc: 0, rwT: 1, packs: {} as Record<number, number>, lrw: [] as number[], day: 0, explored: 0,
}), (role, { sc }) => {
  for (const [kind, { name, of }] of RANKINGS.entries()) payRank(role, name, sc, of, BANDS.filter(({ ty }) => ty === kind));
});
/**
 * Only `explored` begins anew each day; place, points and packs last for the round. `TASKS` names
 * this function further up, which works because it is called only after the file has loaded.
 */
const today = daily(walking, () => ({ explored: 0 }));
const tasks = eventTasks(ACTIVITY, TASKS, (um) => ({ um }));

const placeOf = (role: Role): MatrixRecord => {
  const { lv, cp, time, alv, deals, sc, rwT } = today(role);
  return { lv, cp, time, alv, deals, sc, rwT };
};

// badges that are left can still be spent on the last day
sellsWhile(15004, (role) => isListed(role, ACTIVITY));
activity(ACTIVITY, {
  template: {
    n: '迷阵突围', dr: 1,
    des: '点击相邻的格子前进，消耗通行令获得格子上的物资。\n探索的格子达到要求，就能进入下一层，并为它选择奖励类型。\n层数越高，积分加成越多。修复通讯站可以看清整层地形。\n活动结束后，按积分排名以邮件发放奖励。',
  },
  runs: { lasts: 7, closed: 1, every: 28 },
  begins: (role) => void grant(role, passes(12)),
  record: (role): MatrixRecord => ({ vo: TEMPLATE, ...placeOf(role), lrw: walking(role).lrw, gb: walking(role).packs, ms: tasks.progressOf(role) }),
});

on(2185, (role, { moves }) => {
  mustRun(role, ACTIVITY);
  const state = today(role);
  const cell = Number(moves);
  // Going back to an open cell costs nothing and counts for nothing; only the figure moves.
  if (state.deals.includes(cell)) {
    state.cp = cell;
    return placeOf(role);
  }
  const event = eventAt(state.lv, cell);
  // the client counts neighbours by number, also from one group's end to the next one's beginning
  const isNear = [cell - 1, cell + 1, cell - SIZE, cell + SIZE].some((one) => state.deals.includes(one));
  // Only events that give points can be opened by hand. That shuts out rocks and pits, and paths
  // too, which `open` brings by itself.
  if (!event || !(event.t in POINTS) || !isNear) refuse(NOT_POSSIBLE);
  // All checks and the payment come before the first change, so whatever throws up to here leaves
  // the walk as it was.
  pay(role, event.cost ?? []);
  open(state.lv, state.deals, cell);
  state.cp = cell;
  // Counts towards the floor and begins at 0 on the next one, while `explored` counts towards the
  // daily task. Paths opened along the way add to neither.
  state.time++;
  state.explored++;
  // A depot on floor 3 gives 20 * 1.2 = 24 points. Rounding also drops the tiny remainders that
  // the fractions leave.
  state.sc += Math.round(POINTS[event.t] * (1 + FLOORS[state.lv - 1].add));
  if (event.t === Type.radar) state.alv = 1;
  return { ...placeOf(role), um: tasks.progressOf(role), ob: grant(role, event.item?.[state.rwT] ?? []) };
});

on(2186, (role, { nextLevel, type }) => {
  mustRun(role, ACTIVITY);
  const state = today(role);
  const isDone = state.time >= FLOORS[state.lv - 1].con;
  // Floors are taken one by one and never skipped. On the last there is no next entry, so the
  // request is refused.
  if (!isDone || nextLevel !== state.lv + 1 || !FLOORS[nextLevel - 1] || !KINDS[type - 1]) refuse(NOT_POSSIBLE);
  // `enter` brings a new list of open cells, and `rwT` holds for all cells of the new floor.
  Object.assign(state, enter(nextLevel), { rwT: type });
  return placeOf(role);
});

/**
 * A floor's reward is reached once the role has left it. The last one can't be left, so there the
 * explored cells decide: 18 on floor 5.
 */
const claimFloor = prizes(ACTIVITY, (role) => walking(role).lrw, (role) => {
  const { lv, time } = walking(role);
  return REWARDS.map(({ id, l, reward }) => (
    { id, awards: reward as Amount[], isReached: lv > l || (lv === FLOORS.length && time >= FLOORS[lv - 1].con) }
  ));
});
on(2183, (role, { id }) => ({ ob: claimFloor(role, id), lrw: walking(role).lrw }));

on(2182, (role, { tid }) => {
  const { progress: um, ob } = tasks.claim(role, tid);
  return { um, ob };
});

on(2184, (role, { id }) => {
  mustRun(role, ACTIVITY);
  const { packs } = walking(role);
  // Packs sold as products are refused here, as their purchase has to run through `eventPacks`
  // below.
  const pack = GIFTS.find((one) => one.id === id && one.t !== 2) ?? refuse(NOT_POSSIBLE);
  if ((packs[id] ?? 0) >= pack.ti) refuse(NOT_POSSIBLE);
  if (pack.t === 1) pay(role, [amountOf(String(pack.pid))]);
  packs[id] = (packs[id] ?? 0) + 1;
  return { gb: packs, ob: grant(role, awardsOf(pack)) };
});

// Counts go into the same `packs` as those of the other gifts, so ids must differ across the whole
// of `GIFTS`.
eventPacks(
  ACTIVITY, GIFTS.filter(({ t }) => t === 2).map((pack) => ({ id: pack.id, pid: Number(pack.pid), limit: pack.ti, awards: awardsOf(pack) })),
  (role) => walking(role).packs, (gb) => ({ gb }),
);

// The same `of` serves the page shown and the prizes at the end, so both rank against the same
// scores.
for (const { type, of } of RANKINGS) ranking(type, { own: (role) => walking(role).sc, of });

veteran('matrix', () => {
  // `open` brings the paths along: the start at 22 adds 23, and opening 21 adds 15 and 27. With
  // `lrw` empty, the reward of floor 1 is there to be claimed.
  const floor = enter(2);
  for (const cell of [21, 15, 14, 16, 9, 17, 28]) open(2, floor.deals, cell);
  return { ...floor, time: 7, sc: 460, rwT: 3, packs: { 1: 1, 4: 1 }, lrw: [], day: 0, explored: 3 };
});
