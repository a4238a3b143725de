/*
 * Runs a digging game: a shovel opens one of twenty cells, and somewhere among them lies the way
 * down to the next floor. The state behind hunts holds the floor, the chosen prize and the opened
 * cells; boardOf derives everything shown from it, so the handlers change state first and build
 * the answer afterwards. On each floor the order is to choose a prize, dig until the portal turns
 * up, and then descend. Packs that sell shovels stand beside this and touch only their own
 * counters.
 */
import { PayKind } from '../../../src/activities/framework/PayKind.ts';
import type { Find, Tier, TreasurePack, TreasureRecord } from '../../../src/activities/pirateTreasure/PirateTreasuresModel.ts';
import { activity, mustRun, phaseOf } from '../activities.ts';
import { type Amount, amountOf, amountsOf, grant, pay } from '../bag.ts';
import { daily, dayOf, on, refuse, type Role } from '../game.ts';
import { veteran } from '../veteran.ts';
import { eventPacks, eventTasks, inRound } from './parts.ts';

const ACTIVITY = 10037;
const SHOVEL = 4871;
const NOT_POSSIBLE = 1001;
const CELLS = 20;
/** In a cell: no id of an award. */
const PORTAL = 99;
const PRICE = { k: SHOVEL, v: 1 };

/**
 * Prize ids carry their tier: 1 to 6, 11 to 16 and 21 to 26. Since no id occurs in two tiers,
 * looking up a chosen id in a tier's rwm is enough to tell whether the choice still holds.
 */
const TIERS: Tier[] = [
  { lv: '1-5', prizes: '1:200;1022:2;4690:2;1213:1;1013:2;1012:20' },
  { lv: '6-10', prizes: '1:400;1022:4;4790:1;1214:1;1013:4;1012:45' },
  { lv: '11', prizes: '1:800;1022:8;4790:2;1214:2;1013:8;1012:90' },
].map(({ lv, prizes }, tier) => (
  { id: tier + 1, lv, rwm: Object.fromEntries(amountsOf(prizes).map((prize, place) => [tier * 10 + place + 1, prize as Find['rw']])) }
));

/** Under each floor; deeper tiers hide more. With the way down they fill the beach. */
const FINDS: [reward: string, count: number][] = [
  ['1002:2', 4], ['1081:1', 2], ['1001:5', 3], ['1012:3', 3], ['1:20', 3], [`${SHOVEL}:1`, 2], ['1022:1', 1], ['1213:1', 1],
];
/**
 * Floors 1 to 5 give 0, 6 to 10 give 1, and everything deeper gives 2, so the last tier has no
 * end.
 */
const tierOf = (floor: number) => (floor > 10 ? 2 : floor > 5 ? 1 : 0);
/**
 * Amounts grow with the tier, except shovels: '1001:5' is 5 on floor 3, 10 on floor 6 and 15 on
 * floor 11, while a shovel find stays at one. Ids are place + 1, on which the lookup by found - 1
 * relies.
 */
const findsOf = (floor: number): Find[] => FINDS.map(([reward, n], place) => {
  const { k, v } = amountOf(reward);
  return { id: place + 1, rw: { k, v: Number(v) * (k === SHOVEL ? 1 : tierOf(floor) + 1) }, n };
});

const TASKS = [
  { id: 1, dc: '登录游戏', of: 'always', v: 1, l: 0, r: amountsOf(`${SHOVEL}:2`) },
  { id: 2, dc: '击败 20 波敌人', of: 'waveWon', v: 20, l: 103, r: amountsOf(`${SHOVEL}:2`) },
  { id: 3, dc: '招募英雄 3 次', of: 'drawn', v: 3, l: 1401, r: amountsOf(`${SHOVEL}:2`) },
  { id: 4, dc: '在商店购买 3 件物品', of: 'bought', v: 3, l: 20006, r: amountsOf(`${SHOVEL}:2`) },
  { id: 5, dc: '消耗 200 钻石', of: 'spent:1', v: 200, l: 20006, r: amountsOf(`${SHOVEL}:3`) },
];

/**
 * The keys of rw are the least number of passed levels for that award. A t of -1 occurs only among
 * the money packs, so the plain comparison with t in the handler for the other packs doesn't meet
 * it.
 */
const PACKS: (TreasurePack & { rw: Record<number, Amount[]> })[] = [
  { tid: 1, n: '每日铁铲', vd: '免费', pt: PayKind.free, t: 1, rw: { 1: amountsOf(`${SHOVEL}:1`), 50: amountsOf(`${SHOVEL}:2`) } },
  { tid: 2, n: '铁铲补给', vd: '8折', pt: PayKind.item, t: 5, ic: [{ k: 1, v: 80 }], rw: { 1: amountsOf(`${SHOVEL}:5`) } },
  { tid: 3, n: '水手礼包', vd: '超值 300%', pt: PayKind.money, t: 3, pid: 4872, rw: { 1: amountsOf(`${SHOVEL}:6;1:60`) } },
  { tid: 4, n: '大副礼包', vd: '超值 400%', pt: PayKind.money, t: 3, pid: 4873, rw: { 1: amountsOf(`${SHOVEL}:32;1:300`) } },
  { tid: 5, n: '船长礼包', vd: '超值 500%', pt: PayKind.money, t: -1, pid: 4874, rw: { 1: amountsOf(`${SHOVEL}:110;1:980`) } },
];
const GREAT_PACK = { id: 1, pid: 4871, limit: 1, awards: amountsOf(`${SHOVEL}:60;1:680;1214:1;1022:5`) };

/**
 * An fi of 0 means that no prize is chosen. In cls a missing cell is still closed, and an opened
 * one holds the id of its find or PORTAL, both above zero.
 */
const hunts = inRound(ACTIVITY, 'pirateTreasure', () => ({
  f: 1, fi: 0, cls: {} as Record<number, number>, rd: 0, great: {} as Record<number, number>, packs: {} as Record<number, number>, day: 0,
}));
/**
 * Only the count of pack 1 is dropped for a new day; the other packs keep theirs, so the five
 * purchases of pack 2 are for the whole event.
 */
const today = daily(hunts, ({ packs: { 1: _free, ...packs } }) => ({ packs }));
const tasks = eventTasks(ACTIVITY, TASKS, (um) => ({ um }));

function boardOf(role: Role) {
  const { f, fi, cls } = hunts(role);
  const tn: Record<number, number> = {};
  // The portal is left out, as tn counts finds against their n and the portal has no row there.
  for (const found of Object.values(cls)) if (found !== PORTAL) tn[found] = (tn[found] ?? 0) + 1;
  return { f, fi, cls, tn, cs: CELLS, tl: findsOf(f) };
}

activity(ACTIVITY, {
  template: { n: '海盗宝藏', dr: 1, ul: 30, od: 1 },
  runs: { lasts: 7, closed: 0, every: 28 },
  begins: (role) => void grant(role, [{ k: SHOVEL, v: 5 }]),
  record(role): TreasureRecord {
    const { great, packs, rd } = today(role);
    const { since, until } = phaseOf(role, ACTIVITY);
    return {
      st: since, et: until, b: great[GREAT_PACK.id] ?? 0, fs: TIERS, gs: PACKS, gb: packs, rd, ...boardOf(role),
      init: { gift: GREAT_PACK.awards, pid: GREAT_PACK.pid, mn: '船长的海盗宝藏', ms: "内含 <font color='#ffd45f'>60</font> 把铁铲，一路挖到宝藏深处", item: [PRICE] },
      ts: TASKS.map(({ id, dc, v, l, r }) => ({ id, dc, v, l, rw: r })), ms: tasks.progressOf(role),
    };
  },
});

on(2173, (role, { opt }) => ({ rd: (hunts(role).rd = opt ? 1 : 0) }));

const isFound = (role: Role) => Object.values(hunts(role).cls).includes(PORTAL);

on(2174, (role, { id }) => {
  mustRun(role, ACTIVITY);
  const state = hunts(role);
  // A prize can be changed until the portal is found, for that is the moment it is paid out. After
  // the descent the choice opens again.
  if (isFound(role) || !(id in TIERS[tierOf(state.f)].rwm)) refuse(NOT_POSSIBLE);
  state.fi = id;
  return { fi: id };
});

on(2175, (role, { cell }) => {
  mustRun(role, ACTIVITY);
  const state = hunts(role);
  // Checked before the payment, so a refused cell costs no shovel. With all twenty cells open
  // every number is refused here, which keeps the draw below from meeting an empty list.
  if (!Number.isInteger(cell) || cell < 1 || cell > CELLS || state.cls[cell]) refuse(NOT_POSSIBLE);
  pay(role, [PRICE]);
  const { tl, tn } = boardOf(role);
  // Each find goes in as often as it is still hidden. The finds add up to 19 and the portal makes
  // 20, so the list is as long as there are closed cells: the portal has a chance of 1 in 20 at
  // the first dig and, if still hidden, 1 in 10 after ten cells.
  const hidden = tl.flatMap(({ id, n }) => Array<number>(n - (tn[id] ?? 0)).fill(id));
  if (!isFound(role)) hidden.push(PORTAL);
  const found = hidden[Math.floor(role.world.random() * hidden.length)];
  state.cls[cell] = found;
  const { rwm } = TIERS[tierOf(state.f)];
  // who has chosen nothing wins the first
  if (found === PORTAL) state.fi ||= Number(Object.keys(rwm)[0]);
  // The portal pays the chosen prize of the tier; any other id leads to its row in tl.
  const won = found === PORTAL ? rwm[state.fi] : tl[found - 1].rw;
  return { ...boardOf(role), ob: grant(role, [won]) };
});

on(2176, (role) => {
  mustRun(role, ACTIVITY);
  const state = hunts(role);
  if (!isFound(role)) refuse(NOT_POSSIBLE);
  // Finds left in closed cells are given up. The choice survives within a tier, but from floor 5
  // to 6 an id such as 3 isn't in the new rwm and falls back to 0.
  state.f++;
  state.cls = {};
  if (!(state.fi in TIERS[tierOf(state.f)].rwm)) state.fi = 0;
  return boardOf(role);
});

on(2177, (role, { tid }) => {
  const { progress: um, ob } = tasks.claim(role, tid);
  return { um, ob };
});

/**
 * Takes the highest step that was reached. For pack 1, 49 passed levels give the award under 1 and
 * 50 give the one under 50; the inner maximum lets a role with no level passed still find step 1.
 */
const awardsFor = (role: Role, { rw }: (typeof PACKS)[number]) =>
  rw[Math.max(...Object.keys(rw).map(Number).filter((level) => level <= Math.max(1, role.parts.levels.passed)))];

on(2178, (role, { id }) => {
  mustRun(role, ACTIVITY);
  const { packs } = today(role);
  // Packs for money are refused here, since they are delivered through eventPacks after a payment.
  const pack = PACKS.find(({ tid, pt }) => tid === id && pt !== PayKind.money) ?? refuse(NOT_POSSIBLE);
  if ((packs[id] ?? 0) >= pack.t) refuse(NOT_POSSIBLE);
  if (pack.ic) pay(role, pack.ic);
  packs[id] = (packs[id] ?? 0) + 1;
  return { gb: packs, ob: grant(role, awardsFor(role, pack)) };
});

// Counts go into the same packs record as those of the other packs, which works because each tid
// is used once.
eventPacks(
  ACTIVITY, PACKS.filter(({ pt }) => pt === PayKind.money).map((pack) => (
    { id: pack.tid, pid: Number(pack.pid), limit: pack.t, awards: (role: Role) => awardsFor(role, pack) }
  )), (role) => hunts(role).packs, (gb) => ({ gb }),
);
// Kept in a record of its own: its id 1 would otherwise share a counter with the free pack.
eventPacks(ACTIVITY, [GREAT_PACK], (role) => hunts(role).great, (great) => ({ b: great[GREAT_PACK.id] }));

veteran('pirateTreasure', ({ world }) => ({
  f: 3, fi: 1, cls: { 2: 1, 4: 5, 8: 7, 12: 4, 13: 3 }, rd: 1, great: {}, packs: { 2: 5, 3: 1 }, day: dayOf(world.now()),
}));
