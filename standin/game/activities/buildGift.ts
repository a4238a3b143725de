/*
 * Runs a building event in which players spend drawings, or diamonds when they hold too few, on
 * random things from a weighted pool. One state per player, works, holds the builds, the packs
 * had, what was chosen for them and a flag; the handlers change it and record tells it to the
 * client. Two of the tasks read the build count straight from that state. Packs go through
 * chosenPacks, where the boxes must be filled by 2168 before 2167 hands a pack over.
 */
import { PackKind } from '../../../src/activities/chosenPacks/PackKind.ts';
import type { BuildConfig } from '../../../src/activities/buildGift/BuildGiftModel.ts';
import { activity, isListed, mustBeListed, mustRun } from '../activities.ts';
import { amountOf, amountsOf, grant, owned, pay } from '../bag.ts';
import { daily, dayOf, on, refuse, type Role } from '../game.ts';
import { sellsWhile } from '../inventory/shops.ts';
import { veteran } from '../veteran.ts';
import { chosenPacks, type PacksHad, type StockedPack } from './chosenPacks.ts';
import { byId, eventTasks, inRound } from './parts.ts';

const ACTIVITY = 10032;
const NOT_POSSIBLE = 1001;
const NOTHING_TO_TAKE = 1206;
const SHOP_PAGE = 15005;
const DRAWING = 4856;
const GEAR = 4857;
const DRAWS = [1, 10];

interface Works extends PacksHad { day: number; draws: number; hs: 0 | 1 }
/**
 * A new day sets the count of pack 1 back to 0, so the free pack can be had again; other counts,
 * the builds and the choices stay. The 1 is an id from PACKS and has to follow it.
 */
const works = daily(
  inRound<Works>(ACTIVITY, 'buildGift', () => ({ day: 0, draws: 0, hs: 0, had: {}, chosen: {} })), ({ had }) => ({ had: { ...had, 1: 0 } }),
);

/**
 * Ids come from the place in this list, so a row put in the middle shifts the ids of those after
 * it. Where the source is a function, progress is the build count of the state and not a named
 * counter.
 */
const TASKS = ([
  ['登录游戏', 'always', 1, `${DRAWING}:2`, 0], ['赢得 100 波战斗', 'waveWon', 100, `${DRAWING}:2;1002:10`, 103],
  ['英雄共升 20 级', '3452', 20, `${DRAWING}:2;1012:10`, 201], ['招募 10 次', 'drawn', 10, `${DRAWING}:3;1022:1`, 1401],
  ['购买 5 件商品', 'bought', 5, `${DRAWING}:2;${GEAR}:20`, 20006], ['建造 10 次', (role: Role) => works(role).draws, 10, `${GEAR}:60;1013:2`, 6401],
  ['消费 500 钻石', 'spent:1', 500, `${DRAWING}:5;${GEAR}:40`, 20006], ['建造 50 次', (role: Role) => works(role).draws, 50, `${GEAR}:200;1214:1`, 6401],
  ['充值任意金额', 'moneyPaid', 1, `${DRAWING}:5;1:100`, 105],
] as const).map(([d, of, v, awards, l], at) => ({ id: at + 1, d, of, v, r: amountsOf(awards), l }));
const tasks = eventTasks(ACTIVITY, TASKS, (uml) => ({ uml }), 'round');

/** What the machine builds, and how often. */
const POOL = ([
  ['1214:1', 0.01], ['1:300', 0.02], ['1022:5', 0.03], ['1013:5', 0.04], ['4690:1', 0.05], [`${GEAR}:30`, 0.1],
  ['1022:1', 0.15], ['1013:1', 0.15], ['1081:1', 0.15], ['1012:5', 0.15], ['1002:10', 0.15],
] as const).map(([award, sp]) => ({ i: amountOf(award), sp }));

/**
 * Ten builds at once cost 1120 diamonds, against 1200 for ten single ones.
 */
const PRICES: BuildConfig['iiVo'] = {
  s: SHOP_PAGE, oic: amountOf(`${DRAWING}:1`), tic: amountOf(`${DRAWING}:10`), oc: amountOf('1:120'), tc: amountOf('1:1120'),
  ogi: amountOf(`${GEAR}:5`), tgi: amountOf(`${GEAR}:50`),
};

const choices = (list: string) => amountsOf(list);
const PACKS: StockedPack[] = [
  { id: 1, kind: PackKind.free, name: '每日图纸', limit: 1, fixed: amountsOf(`${DRAWING}:1`), boxes: [choices('1022:1;1013:1;1081:1;1002:5')] },
  { id: 2, kind: PackKind.item, cost: '1:180', name: '图纸补给', limit: 3, fixed: amountsOf(`${DRAWING}:3`), boxes: [choices('1002:20;1012:20;1081:3')] },
  {
    id: 3, kind: PackKind.money, cost: 5711, name: '车间礼包', limit: 3, fixed: amountsOf(`${DRAWING}:8;1:300`),
    boxes: [choices('1022:3;1013:4;1012:60'), choices('1002:60;1081:10;1003:15')],
  },
  {
    id: 4, kind: PackKind.money, cost: 5712, name: '总装礼包', limit: 2, fixed: amountsOf(`${DRAWING}:30;1:980`),
    boxes: [choices('1214:1;4790:1;1022:10'), choices('1013:15;1022:8;4690:4'), choices('1012:200;1081:20;1002:200')],
  },
];
const packs = chosenPacks(ACTIVITY, PACKS, works, (hb) => ({ hb }));

// parts that are left can still be spent on the last day
sellsWhile(SHOP_PAGE, (role) => isListed(role, ACTIVITY));
activity(ACTIVITY, {
  template: { n: '建造好礼', dr: 1 }, runs: { lasts: 7, closed: 1, every: 28 },
  begins: (role) => void grant(role, [{ k: DRAWING, v: 3 }]),
  record(role) {
    const { had, chosen, hs } = works(role);
    return {
      cVo: {
        tVo: byId(TASKS.map(({ id, d, v, r, l }) => ({ id, d, v, rw: r, l }))), ldVo: Object.fromEntries(POOL.entries()), iiVo: PRICES,
        pVo: byId(PACKS.map(({ id, kind, cost, name, limit, fixed, boxes }) => (
          { id, bt: kind, c: cost, n: name, t: limit, fi: fixed, stn: boxes.length, si: Object.fromEntries(boxes.map((things, i) => [i + 1, things])) }
        ))),
      },
      aml: tasks.progressOf(role), hb: had, si: chosen, hs,
    };
  },
});

on(2164, (role, { id }) => {
  const { progress: uml, ob } = tasks.claim(role, id);
  return { uml, ob };
});
on(2165, (role) => {
  mustBeListed(role, ACTIVITY);
  // The waiting tasks are picked from one look at the progress: finished (f) and not yet taken
  // (r). Each is then claimed on its own, and the answers are merged into one below.
  const waiting = Object.entries(tasks.progressOf(role)).filter(([, { f, r }]) => f && !r).map(([id]) => tasks.claim(role, Number(id)));
  if (!waiting.length) refuse(NOTHING_TO_TAKE);
  return { uml: Object.assign({}, ...waiting.map(({ progress }) => progress)), ob: waiting.flatMap(({ ob }) => ob) };
});

function buildOne({ world }: Role) {
  // The shares in POOL add up to 1. A lot of 0.05 falls to 0.04, 0.02 and then -0.01, so the third
  // row wins. The last row is the fallback should rounding keep the lot from going below zero.
  let lot = world.random();
  return (POOL.find(({ sp }) => (lot -= sp) < 0) ?? POOL.at(-1)!).i;
}
on(2166, (role, { num }) => {
  mustRun(role, ACTIVITY);
  if (!DRAWS.includes(num)) refuse(NOT_POSSIBLE);
  // The two ways to pay aren't mixed: with 9 drawings, a build of ten costs the full 1120 diamonds
  // and the 9 drawings stay.
  const isPaid = Number(owned(role, DRAWING)) < num;
  // Payment comes before the count and the grant, so neither moves ahead of it.
  pay(role, [isPaid ? (num === 1 ? PRICES.oc : PRICES.tc) : { k: DRAWING, v: num }]);
  works(role).draws += num;
  // Gear comes on top for builds paid with diamonds: 5 each, so 50 for ten, which is what tgi
  // tells the client.
  const bought = isPaid ? [{ k: GEAR, v: Number(PRICES.ogi.v) * num }] : [];
  return { ob: grant(role, [...Array.from({ length: num }, () => buildOne(role)), ...bought]) };
});

on(2167, (role, { id }) => {
  const ob = packs.take(role, id);
  return { hb: works(role).had, ob };
});
on(2168, (role, { index, box, itemIndex }) => {
  packs.choose(role, index, box, itemIndex);
  return { si: works(role).chosen };
});
on(2169, (role) => ({ hs: (works(role).hs = 1) }));

// Pack 2 has reached its limit of 3. Pack 3 has one of its two boxes filled and isn't on sale yet,
// while all three of pack 4 are filled.
veteran('buildGift', ({ world }) => ({
  day: dayOf(world.now()), draws: 12, had: { 2: 3 }, chosen: { 1: { 1: 0 }, 3: { 1: 1 }, 4: { 1: 0, 2: 1, 3: 2 } },
}));
