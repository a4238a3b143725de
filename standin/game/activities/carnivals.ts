/*
 * Builds two carnivals from one function, which turns a plan of daily tasks into rows, ladders,
 * shop products and message handlers. Claiming a task adds points to the player's round state and
 * grants badges. Points open the steps of a reward ladder and, for grades that were bought, the
 * gifts of a second ladder; badges pay for the exchange. The state is shared by the handlers of
 * one carnival and is separate for each carnival id. Tasks of later days are tracked but can't be
 * claimed before their day comes.
 */
import type { CarnivalCodes } from '../../../src/activities/carnival/CarnivalModel.ts';
import type { CarnivalExchange, CarnivalGift, CarnivalTask, SevenivalResVo } from '../../../src/activities/carnival/SevenivalResVo.ts';
import type { AwardEntry } from '../../../src/core/items/Item.ts';
import { activity, mustBeListed, mustRun, phaseOf } from '../activities.ts';
import { amountOf, amountsOf, grant, pay } from '../bag.ts';
import { daily, dayOf, on, refuse, type Role } from '../game.ts';
import { player } from '../player.ts';
import { ranking } from '../pvp/rankings.ts';
import { veteran } from '../veteran.ts';
import { type AllProgress, eventPacks, eventTasks, inRound, owes, payRank, prizes, type RankPrize } from './parts.ts';

// The carnival of a new server and that of seven days: tasks for points, gifts, an exchange, a ranking.

const NOT_POSSIBLE = 1001;
const BADGE = 4891;
const GRADES = [1, 2, 3] as const;
const MAP = { battle: 103, income: 101, heroes: 201, recruit: 1401, shop: 20006, equipment: 1101 };

type TaskLine = [desc: string, of: string, value: number, link: number];
/** By day; those after the bar are on its second page. */
const DAYS: [TaskLine[], TaskLine[]][] = [
  [[['登录游戏', 'always', 1, 0], ['击败 20 波敌人', 'waveWon', 20, MAP.battle], ['英雄共升 5 级', '3452', 5, MAP.heroes]],
    [['通关 10 关', 'passed', 10, MAP.battle], ['购买 2 件商品', 'bought', 2, MAP.shop]]],
  [[['登录游戏', 'always', 1, 0], ['领取 5 次挂机收益', '3524', 5, MAP.income], ['招募英雄 3 次', 'drawn', 3, MAP.recruit]],
    [['拥有 8 名英雄', 'heroes', 8, MAP.recruit], ['任一英雄达到 20 级', 'heroLevel', 20, MAP.heroes]]],
  [[['登录游戏', 'always', 1, 0], ['击败 80 波敌人', 'waveWon', 80, MAP.battle], ['强化装备 10 次', '3570', 10, MAP.equipment]],
    [['通关 30 关', 'passed', 30, MAP.battle], ['消耗 200 钻石', 'spent:1', 200, MAP.shop]]],
  [[['登录游戏', 'always', 1, 0], ['使用 15 个道具', 'itemUsed', 15, 106], ['招募英雄 10 次', 'drawn', 10, MAP.recruit]],
    [['拥有 12 名英雄', 'heroes', 12, MAP.recruit], ['购买 10 件商品', 'bought', 10, MAP.shop]]],
  [[['登录游戏', 'always', 1, 0], ['击败 200 波敌人', 'waveWon', 200, MAP.battle], ['英雄共升 40 级', '3452', 40, MAP.heroes]],
    [['通关 60 关', 'passed', 60, MAP.battle], ['任一英雄达到 40 级', 'heroLevel', 40, MAP.heroes]]],
  [[['登录游戏', 'always', 1, 0], ['领取 15 次挂机收益', '3524', 15, MAP.income], ['强化装备 30 次', '3570', 30, MAP.equipment]],
    [['拥有 16 名英雄', 'heroes', 16, MAP.recruit], ['消耗 1000 钻石', 'spent:1', 1000, MAP.shop]]],
  [[['登录游戏', 'always', 1, 0], ['击败 400 波敌人', 'waveWon', 400, MAP.battle], ['招募英雄 20 次', 'drawn', 20, MAP.recruit]],
    [['通关 90 关', 'passed', 90, MAP.battle], ['任一英雄达到 60 级', 'heroLevel', 60, MAP.heroes]]],
];
const PAGES = ['每日目标', '成长目标'];
const POINTS = 10;
const REWARDS = ['1013:2;1:50', '1072:5;1:100', '1022:3;1:150', '1213:1;1:200', '1214:2;1:500'].map(amountsOf);
const BOXES = ['good_chest_green_png', 'good_chest_blue_png', 'good_chest_purple_png', 'good_chest_orange_png', 'good_chest_gold_png'];
const DAY_GIFT = amountsOf('1:20;1013:1;1001:2');
/**
 * The id follows the place in the list, and players' counts are kept under it, so the order
 * matters. The lists mix text and numbers, hence the conversions; en is the most units a player
 * can take of a row.
 */
const EXCHANGES: CarnivalExchange[] = [
  ['1214:1', 60, 2], ['1022:1', 20, 5], ['1213:1', 30, 3], ['1013:1', 5, 20], ['1072:1', 8, 10], ['1012:10', 4, 20], ['1001:10', 2, 50], ['1002:2', 3, 50],
].map(([ei, cost, en], i) => ({ id: i + 1, en: Number(en), cost: { k: BADGE, v: Number(cost) }, ei: amountOf(String(ei)) as AwardEntry }));
/**
 * The ranges must not overlap, as the first one that holds a rank wins. Beyond rank 50 there is no
 * prize.
 */
const PRIZES: RankPrize[] = [
  { from: 1, to: 1, awards: amountsOf('1214:5;1:2000') }, { from: 2, to: 3, awards: amountsOf('1214:3;1:1200') },
  { from: 4, to: 10, awards: amountsOf('1214:1;1:600') }, { from: 11, to: 50, awards: amountsOf('1213:1;1:300') },
];
const RULES = '活动期间每天开放新的狂欢任务，完成任务获得积分与狂欢纪念章。\n积分达到要求即可领取进度奖励，并解锁狂欢礼包。\n狂欢纪念章可在狂欢兑换中换取奖励。\n活动结束后按战力排名以邮件发放奖励。';

interface Carnival {
  id: 10006 | 10054;
  name: string;
  codes: CarnivalCodes;
  ranking: number;
  days: number;
  /** How much of its round has passed on a player's first day: one carnival comes after the other. */
  passed: number;
  /** With its second page of each day. */
  hasPages: boolean;
  /** Of the low grade; the others follow. */
  product: number;
}

/** A day lasts longer than its tasks: the last one is for what is left to take. */
function carnival({ id, name, codes, ranking: type, days, passed, hasPages, product }: Carnival) {
  // The rows are sent to the client as they stand, so what each one counts is kept beside them in
  // counts and matched by index.
  const rows: CarnivalTask[] = [];
  const counts: string[] = [];
  for (const [i, pages] of DAYS.slice(0, days).entries()) {
    for (const [page, lines] of (hasPages ? pages : [pages.flat()]).entries()) {
      for (const [place, [desc, of, value, link]] of lines.entries()) {
        // Badges grow with page and place, both from 0: the second line of the second page gives 5
        // * (1 + 1) = 10. The very first line would get 0, but it is the login task, which has an
        // award of its own.
        const rw = amountsOf(of === 'always' ? `${BADGE}:5;1:50` : `${BADGE}:${5 * (page + place)}`) as AwardEntry[];
        // The id spells out day, page and place: day 3, second page, second line is 321. With ten
        // or more lines on a page, ids would run into those of the next page. A link of 0 leaves
        // lk out.
        rows.push({ id: (i + 1) * 100 + (page + 1) * 10 + place, d: i + 1, tt: page + 1, desc, value, p: POINTS, rw, ...(link && { lk: link }) });
        counts.push(of);
      }
    }
  }
  // Seven days of five tasks make 35 rows and 350 points; five days make 250.
  const most = rows.length * POINTS;
  // Five even steps up to the full score, rounded to what tasks can give: 70, 140, 210, 280 and
  // 350 for seven days. The last one needs each task claimed.
  const steps = REWARDS.map((awards, i) => ({ at: Math.round((most * (i + 1)) / REWARDS.length / POINTS) * POINTS, awards: awards as AwardEntry[] }));
  // Eight rows over the same range, so 350 points give 40, 90, 130, 180, 220, 260, 310 and 350.
  // Taken gifts are remembered by p, so these values have to differ from one another. Each row has
  // one gift per grade: lg, mg and hg.
  const ladder: CarnivalGift[] = Array.from({ length: 8 }, (_, i) => ({
    p: Math.round((most * (i + 1)) / 8 / POINTS) * POINTS,
    lg: { k: 1, v: 60 + 20 * i }, mg: { k: 1022, v: 1 + Math.floor(i / 4) }, hg: i % 2 ? { k: 1214, v: 1 } : { k: 1, v: 600 + 100 * i },
  }));
  // Each grade has its own product, numbered on from the low one: 5401, 5402 and 5403 for the
  // first carnival. The numbers of two carnivals must not meet.
  const grades = GRADES.map((grade, i) => ({ type: grade, pid: product + i, ws: { k: 1, v: [1040, 2880, 7120][i] } }));

  const of = ({ power }: { power: number }) => power;
  // first is the day the round began, not the day the player first came, so someone who joins late
  // finds the earlier days already open.
  const round = inRound(id, `carnival${id}`, (role) => ({
    first: dayOf(phaseOf(role, id).since), p: 0, pg: [] as number[], e: {} as Record<number, number>, day: 0, g: 0,
    buy: {} as Record<number, number>, gg: {} as Record<number, number[]>,
  }), (role) => payRank(role, `${name}战力排行`, player(role).score, of, PRIZES));
  // A new day clears g alone, which makes the day gift available again; points, exchanges and
  // grades last for the round.
  const state = daily(round, () => ({ g: 0 }));
  const today = (role: Role) => dayOf(role.world.now()) - state(role).first + 1;
  const rowOf = (taskId: number) => rows.find((row) => row.id === taskId) ?? refuse(NOT_POSSIBLE);

  /** What lies on a later day isn't finished before. */
  const progressRows = (role: Role, progress: AllProgress) =>
    Object.entries(progress).map(([taskId, { p, f, r }]) => ({ id: Number(taskId), p, f: rowOf(Number(taskId)).d <= today(role) ? f : 0, r }));
  // The points of a task are added by then, as part of the claim, and so are in the state before
  // the handler below reads p for its answer.
  const tasks = eventTasks(
    id, rows.map(({ value, rw, ...row }, i) => ({ ...row, of: counts[i], v: Number(value), r: rw, then: (role: Role) => void (state(role).p += row.p) })),
    (progress, role) => ({ uml: progressRows(role, progress) }), 'round',
  );

  activity(id, {
    template: { n: name, dr: 1 },
    runs: { lasts: days + 1, every: 14, own: passed },
    record(role): SevenivalResVo {
      const { p, pg, e, g, buy, gg } = state(role);
      return {
        d: today(role), p, pg, e, g, buy, gg, miss: progressRows(role, tasks.progressOf(role)),
        cf: {
          rule: RULES, es: EXCHANGES, exchangeShow: BADGE, cgs: ladder, ggs: grades, wf: DAY_GIFT as AwardEntry[], itemShow: 1214, box: BOXES,
          tn: Object.fromEntries(DAYS.slice(0, days).map((_, i) => [i + 1, (hasPages ? PAGES : PAGES.slice(0, 1)).map((v, page) => ({ k: page + 1, v }))])),
          tms: Object.fromEntries(DAYS.slice(0, days).map((_, i) => [i + 1, rows.filter(({ d }) => d === i + 1)])),
          prs: Object.fromEntries(steps.map(({ at, awards }) => [at, awards])),
        },
      };
    },
  });

  on(codes.task, (role, { taskId }) => {
    // The client sees a later day's task as unfinished, but its count may already be full, so the
    // claim has to be held back here too.
    if (rowOf(taskId).d > today(role)) refuse(NOT_POSSIBLE);
    const { progress, ob } = tasks.claim(role, taskId);
    return { uml: progressRows(role, progress), p: state(role).p, ob };
  });

  // A step is known by the points it needs, so the tag sent by the client and the entries of pg
  // are values such as 70 or 140, not places in the list.
  const claimStep = prizes(id, (role) => state(role).pg, (role) => steps.map(({ at, awards }) => ({ id: at, awards, isReached: state(role).p >= at })));
  on(codes.points, (role, { tag }) => ({ ob: claimStep(role, tag), pg: state(role).pg }));

  on(codes.day, (role) => {
    mustRun(role, id);
    if (state(role).g) refuse(NOT_POSSIBLE);
    state(role).g = 1;
    return { g: 1, ob: grant(role, DAY_GIFT) };
  });

  on(codes.exchange, (role, { id: row, num }) => {
    mustRun(role, id);
    const { e } = state(role);
    const { en, cost, ei } = EXCHANGES.find((one) => one.id === row) ?? refuse(NOT_POSSIBLE);
    // With a limit of 2 and 1 already taken, asking for 2 is refused as a whole, not cut down. A
    // negative or broken num would bend both the price and the count, so it is stopped before pay.
    if (!Number.isInteger(num) || num < 1 || (e[row] ?? 0) + num > en) refuse(NOT_POSSIBLE);
    pay(role, [{ k: cost.k, v: Number(cost.v) * num }]);
    e[row] = (e[row] ?? 0) + num;
    return { e, ob: grant(role, [{ k: ei.k, v: Number(ei.v) * num }]) };
  });

  /** Takes gifts of a bought grade that the points have reached: all, or that of one row. */
  function giftsDue(role: Role, type: number, point?: number) {
    const { buy, gg, p } = state(role);
    if (!buy[type]) return [];
    // The list for a grade is created on first use and stays in the state, so the push below is
    // remembered.
    const taken = (gg[type] ??= []);
    const due = ladder.filter((row) => row.p <= p && !taken.includes(row.p) && (point === undefined || row.p === point));
    // Finding the gifts also marks them as taken, so whoever calls this has to hand over what it
    // returns.
    taken.push(...due.map((row) => row.p));
    return due.map(({ lg, mg, hg }) => [lg, mg, hg][type - 1]);
  }
  function takeGifts(role: Role, type: number, point?: number): SevenivalResVo {
    // This has to come before giftsDue, which would otherwise mark gifts as taken for a call that
    // is then refused.
    mustBeListed(role, id);
    const due = giftsDue(role, type, point);
    if (!due.length) refuse(NOT_POSSIBLE);
    return { gg: state(role).gg, ob: grant(role, due) };
  }
  // Gathers what bought grades have reached but not taken, over all three grades. As this marks
  // the gifts too, they can't be claimed a second time.
  owes(id, (role) => GRADES.flatMap((grade) => giftsDue(role, grade)));
  on(codes.grade, (role, { type: grade }) => takeGifts(role, grade));
  on(codes.gift, (role, { type: grade, point }) => takeGifts(role, grade, point));

  // A grade is sold as a pack without awards of its own: what counts is the entry in buy, without
  // which giftsDue gives nothing.
  eventPacks(id, grades.map(({ type: grade, pid }) => ({ id: grade, pid, limit: 1, awards: [] })), (role) => state(role).buy, (buy) => ({ buy }));
  ranking(type, { own: (role) => player(role).score, of, prize: (rank) => PRIZES.find(({ from, to }) => from <= rank && rank <= to)?.awards });
  // Stands on day 3 with the third step reached but not taken. For the low grade, the first two
  // gifts are taken and the next two are due.
  veteran(`carnival${id}`, ({ world }) => ({
    first: dayOf(world.now()) - 2, p: steps[2].at, pg: [steps[0].at, steps[1].at], e: { 2: 5 }, day: dayOf(world.now()), g: 0,
    buy: { 1: 1 }, gg: { 1: [ladder[0].p, ladder[1].p] },
  }));
}

carnival({
  id: 10006, name: '七日狂欢', ranking: 13, days: 7, passed: 0, hasPages: true, product: 5401,
  codes: { task: 2109, grade: 2110, day: 2112, points: 2113, exchange: 2114, gift: 2147 },
});
// Six of the 14 days have passed at the start, so its next round begins 8 days later, just as the
// 7 + 1 days of the other carnival end.
carnival({
  id: 10054, name: '新服狂欢', ranking: 25, days: 5, passed: 6, hasPages: false, product: 5411,
  codes: { task: 2226, grade: 2227, day: 2229, points: 2230, exchange: 2231, gift: 2232 },
});
