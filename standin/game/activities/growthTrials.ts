/*
 * Runs an event in which tasks bring points and points open boxes, with packs on sale beside them.
 * Claims go to a daily or a lasting task list, and both add to one sum of points for the role.
 * That sum, the claimed boxes and the pack counts share one record, in which a new day clears only
 * the counts of daily packs. The task and pack lists are built once from short tables and serve
 * both the client's view and the checks on the server.
 */
import { GrowthBuyKind } from '../../../src/core/kinds/featureKinds.ts';
import type { GrowthOffer, GrowthTask } from '../../../src/activities/growthTrials/GrowthTrialsModel.ts';
import type { AwardEntry } from '../../../src/core/items/Item.ts';
import { activity, mustRun } from '../activities.ts';
import { amountOf, amountsOf, grant, pay } from '../bag.ts';
import { daily, dayOf, on, refuse, type Role } from '../game.ts';
import { veteran } from '../veteran.ts';
import { eventPacks, eventTasks, inRound, prizes, stepsTo } from './parts.ts';

const ACTIVITY = 10062;
const NOT_POSSIBLE = 1001;
const GO = { battle: 103, income: 101, heroes: 201, equipment: 1101, recruit: 1401, shop: 20006, bag: 106 };
const NAMES = ['英雄', '装备', '指挥官', '军械', '机甲'];
const RULES = '完成每日任务与蜕变任务可获得奖励和试炼积分。\n试炼积分达到要求即可领取进度奖励。\n每日任务在次日重置，蜕变任务在活动期间累计完成。\n活动结束后仍可领取已达成的进度奖励。';
const WEAPON = 82005;
/** All boxes together bring the badges that the weapon asks for. */
const BOXES = { 20: '1013:2', 50: '1:100', 90: '1012:50', 140: '1012:100', 200: '1213:2', 280: '1012:250' };
/**
 * The client's view and the claims both read this one map from points needed to awards, so they
 * cannot drift apart.
 */
const AWARDS = Object.fromEntries(Object.entries(BOXES).map(([at, award]) => [at, [amountOf(award)]]));
const POINTS = { daily: 5, lasting: 20 };

type Line = [des: string, of: string, val: number, lk: number, awards: string];
/**
 * The outer place of a row gives its category and the inner place its id. Moving a line therefore
 * changes the id under which its progress is kept.
 */
const DAILY: Line[][] = [
  [['英雄共升 3 级', '3452', 3, GO.heroes, '1001:10'], ['招募英雄 1 次', 'drawn', 1, GO.recruit, '1:20'], ['领取 1 次挂机收益', '3524', 1, GO.income, '1001:5']],
  [['强化装备 3 次', '3570', 3, GO.equipment, '1002:1'], ['击败 10 波敌人', 'waveWon', 10, GO.battle, '1011:5'], ['强化装备 10 次', '3570', 10, GO.equipment, '1011:5']],
  [['登录游戏', 'always', 1, 0, '1012:2'], ['击败 30 波敌人', 'waveWon', 30, GO.battle, '1012:5'], ['英雄共升 5 级', '3452', 5, GO.heroes, '1012:3']],
  [['领取 2 次挂机收益', '3524', 2, GO.income, '1:20'], ['消耗 50 钻石', 'spent:1', 50, GO.shop, '1072:1'], ['击败 20 波敌人', 'waveWon', 20, GO.battle, '1002:1']],
  [['购买 1 件商品', 'bought', 1, GO.shop, '1002:1'], ['使用 3 个道具', 'itemUsed', 3, GO.bag, '1081:1'], ['消耗 100 钻石', 'spent:1', 100, GO.shop, '1:20']],
];
const LASTING: Line[][] = [
  [['任一英雄达到 30 级', 'heroLevel', 30, GO.heroes, '1013:2'], ['拥有 10 名英雄', 'heroes', 10, GO.recruit, '1022:2'], ['英雄共升 60 级', '3452', 60, GO.heroes, '1002:20']],
  [['强化装备 20 次', '3570', 20, GO.equipment, '1011:20'], ['强化装备 80 次', '3570', 80, GO.equipment, '1213:1'], ['强化装备 200 次', '3570', 200, GO.equipment, '1011:60']],
  [['通关 20 关', 'passed', 20, GO.battle, '1012:10'], ['通关 60 关', 'passed', 60, GO.battle, '1012:30'], ['通关 100 关', 'passed', 100, GO.battle, '1012:50']],
  [['击败 150 波敌人', 'waveWon', 150, GO.battle, '1072:3'], ['消耗 800 钻石', 'spent:1', 800, GO.shop, '1072:8'], ['击败 400 波敌人', 'waveWon', 400, GO.battle, '1072:6']],
  [['购买 10 件商品', 'bought', 10, GO.shop, '1081:4'], ['领取 15 次挂机收益', '3524', 15, GO.income, '1214:1'], ['使用 30 个道具', 'itemUsed', 30, GO.bag, '1081:6']],
];

/** `first` keeps the two lists' ids apart. */
function tasksOf(lines: Line[][], first: number, points: number) {
  // Ids are first plus ten for each category plus the place: the second lasting task of the third
  // category gets 201 + 20 + 1 = 222. A category can hold ten tasks at most before ids collide,
  // and daily ids must stay below 201.
  const all = lines.flatMap((rows, category) => rows.map(([des, of, val, lk, awards], i) => (
    { of, row: { id: first + category * 10 + i, tt: category + 1, des, val, lk, r: amountsOf(awards) as AwardEntry[] } satisfies GrowthTask })));
  // The rows go to the client, while counts also name the counter and add the points. The callback
  // uses trials, which is declared further down; that works because it is not run while the module
  // loads.
  return {
    rows: Object.fromEntries(all.map(({ row }) => [row.id, row])),
    counts: all.map(({ of, row }) => ({ ...row, of, v: row.val, then: (role: Role) => void (trials(role).cum += points) })),
  };
}
const dailyOnes = tasksOf(DAILY, 101, POINTS.daily);
/**
 * Fifteen lasting tasks at 20 points make 300, which is enough for the last box at 280 even
 * without daily tasks.
 */
const lastingOnes = tasksOf(LASTING, 201, POINTS.lasting);

/** For each category: one free a day, one for diamonds, one for money or gift coins. */
const OFFERS: GrowthOffer[] = ['1001:20;1013:1', '1011:20;1002:2', '1012:15;1:60', '1072:4;1:100', '1214:3;1:680'].flatMap((goods, i) => {
  // The category makes up the idx, so category 2 has the packs 21, 22 and 23, and its money pack
  // has the product number 5652.
  const tt = i + 1;
  const awa = amountsOf(goods) as AwardEntry[];
  const price = [6, 12, 18, 30, 68][i];
  // The free pack gives a single unit of the first good and the diamond pack the full amount of
  // it, while the money pack gives both goods. In category 2 the diamond pack costs 120 and shows
  // 200 as the price before.
  return [
    { idx: tt * 10 + 1, tt, n: `${NAMES[i]}每日补给`, awa: awa.slice(0, 1).map(({ k }) => ({ k, v: 1 })), bt: GrowthBuyKind.dayBuy, num: 1 },
    { idx: tt * 10 + 2, tt, n: `${NAMES[i]}特惠补给`, awa: awa.slice(0, 1), bt: GrowthBuyKind.dayBuy, num: 2, c: { k: 1, v: 60 * tt }, dis: 6, s: `1:${100 * tt}` },
    { idx: tt * 10 + 3, tt, n: `${NAMES[i]}蜕变礼包`, awa, bt: GrowthBuyKind.actBuy, num: 3, pid: 5650 + tt, dis: 5, s: String(price * 2) },
  ];
});
/**
 * Keys of a record are strings, so the idx is turned into a number before it is compared.
 */
const isDaily = (idx: string) => OFFERS.some((offer) => offer.idx === Number(idx) && offer.bt === GrowthBuyKind.dayBuy);

/**
 * A new day drops the counts of packs limited by day and keeps those limited by event: { 11: 1,
 * 13: 3 } becomes { 13: 3 }.
 */
const trials = daily(
  inRound(ACTIVITY, 'growthTrials', () => ({ cum: 0, hg: [] as number[], hb: {} as Record<string, number>, day: 0 })),
  ({ hb }) => ({ hb: Object.fromEntries(Object.entries(hb).filter(([idx]) => !isDaily(idx))) }),
);
const today = eventTasks(ACTIVITY, dailyOnes.counts, (uml) => ({ uml }));
/**
 * Has a name of its own so that lasting progress is kept apart from the daily list of the same
 * activity.
 */
const lasting = eventTasks(ACTIVITY, lastingOnes.counts, (uml) => ({ uml }), 'round', 'growthTrialsLasting');

activity(ACTIVITY, {
  template: { n: '成长试炼', dr: 1 },
  runs: { lasts: 7, closed: 1, every: 21 },
  record(role) {
    const { cum, hg, hb } = trials(role);
    // Box awards are stored as lists of one, but the client gets the bare award, hence the
    // unpacking in cr.
    return {
      cum, hg, hb, dms: today.progressOf(role), tms: lasting.progressOf(role),
      cnf: {
        init: {
          cr: Object.fromEntries(Object.entries(AWARDS).map(([at, [award]]) => [at, award as AwardEntry])),
          t: NAMES.map((name, i) => `${i + 1}:${name}`).join(';'), r: RULES, ss: WEAPON,
        },
        dtv: dailyOnes.rows, ttv: lastingOnes.rows, gvo: Object.fromEntries(OFFERS.map((offer) => [offer.idx, offer])),
      },
    };
  },
});

on(2247, (role, { idx }) => {
  mustRun(role, ACTIVITY);
  const { hb } = trials(role);
  // Packs with a pid cost money and are refused here like an unknown idx; they are delivered
  // through eventPacks below.
  const { num, c, awa } = OFFERS.find((offer) => offer.idx === idx && !offer.pid) ?? refuse(NOT_POSSIBLE);
  if ((hb[idx] ?? 0) >= num) refuse(NOT_POSSIBLE);
  if (c) pay(role, [c]);
  // Counts are written into the stored record itself, so the limit holds for the next request as
  // well.
  hb[idx] = (hb[idx] ?? 0) + 1;
  return { hb, ob: grant(role, awa) };
});

on(2248, (role, { tid, type }) => {
  // Type 1 means the daily list, and every other value goes to the lasting one.
  const { progress, ob } = (type === 1 ? today : lasting).claim(role, tid);
  // The sum is read after the claim so that points added by it are already in the answer.
  return { uml: progress, cum: trials(role).cum, ob };
});

/**
 * Points are compared, not spent: a sum of 95 covers the boxes at 20, 50 and 90 together.
 */
const claimBox = prizes(ACTIVITY, (role) => trials(role).hg, (role) => stepsTo(AWARDS, trials(role).cum));
on(2249, (role, { cum }) => ({ ob: claimBox(role, cum), hg: trials(role).hg }));

eventPacks(
  ACTIVITY, OFFERS.flatMap(({ idx, pid, num, awa }) => (pid ? { id: idx, pid, limit: num, awards: awa } : [])), (role) => trials(role).hb, (hb) => ({ hb }),
);

// Boxes 50 and 90 are left to claim, while packs 11 and 13 have reached their limits of 1 and 3.
veteran('growthTrials', ({ world }) => ({ cum: 95, hg: [20], hb: { 11: 1, 13: 3 }, day: dayOf(world.now()) }));
