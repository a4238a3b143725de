import type { AnnihilateRecord, RankAwardRow } from '../../../src/activities/annihilate/AnnihilateDysmorModel.ts';
import { activity, mustRun } from '../activities.ts';
import { type Amount, grant, owned, pay } from '../bag.ts';
import type { Neighbour } from '../crowd.ts';
import { daily, dayOf, on, refuse, type Role, type World } from '../game.ts';
import { ranking } from '../pvp/rankings.ts';
import { veteran } from '../veteran.ts';
import { eventPacks, eventTasks, inRound, payRank, prizes, stepsTo } from './parts.ts';

const ACTIVITY = 10021;
const AMMO = 4801;
const PRICE = { k: 1, v: 20 };
const POINTS = 10;
const ALL = -1;
const NOT_POSSIBLE = 1001;
const DESTROYED = 1104;
const MOST = 999;

const one = (k: number, v: number): Amount => ({ k, v });

/** Machines: hits, what each shot may win with its weight, what the kill wins. */
const TARGETS = [
  { id: 1, n: '重装坦克', ic: 'head_heavy_png', d: 40, shots: [[40, one(2, 3000)], [30, one(1001, 2)], [20, one(4490, 1)], [10, one(1, 5)]], r: [one(4490, 10), one(1, 50)] },
  { id: 2, n: '钢铁巨蛛', ic: 'head_spider_png', d: 80, shots: [[40, one(2, 5000)], [30, one(1002, 1)], [20, one(4490, 2)], [10, one(4590, 1)]], r: [one(4590, 10), one(1, 100)] },
  { id: 3, n: '泰坦', ic: 'head_titan_png', d: 160, shots: [[40, one(2, 8000)], [25, one(1011, 1)], [25, one(4590, 1)], [10, one(4690, 1)]], r: [one(4690, 10), one(1, 200)] },
  { id: 4, n: '毁灭堡垒', ic: 'head_golem_png', d: 320, shots: [[35, one(2, 12000)], [25, one(1013, 1)], [25, one(4690, 1)], [15, one(4790, 1)]], r: [one(4790, 15), one(1, 400)] },
] as const;

const BOXES: Record<number, Amount[]> = {
  50: [one(4490, 5)], 100: [one(4590, 5), one(1, 50)], 200: [one(4590, 10), one(1, 80)], 350: [one(4690, 10), one(1, 120)], 500: [one(4790, 10), one(1, 200)],
};

/** Daily tasks: what is counted, and where the player does it. */
const TASKS = [
  { id: 1, d: '登录游戏', of: 'always', v: 1, l: 4111, r: [one(AMMO, 5)] },
  { id: 2, d: '射击 10 次', of: (role: Role) => today(role).shots, v: 10, l: 4111, r: [one(AMMO, 5)] },
  { id: 3, d: '击败 20 波敌人', of: 'waveWon', v: 20, l: 103, r: [one(AMMO, 8)] },
  { id: 4, d: '招募英雄 3 次', of: 'drawn', v: 3, l: 1401, r: [one(AMMO, 8)] },
  { id: 5, d: '在商店购买 3 件物品', of: 'bought', v: 3, l: 20006, r: [one(AMMO, 6)] },
  { id: 6, d: '消耗 200 钻石', of: 'spent:1', v: 200, l: 20006, r: [one(AMMO, 10)] },
];

const PACKS = {
  1: { d: 6, n: '歼灭炮弹与紫色军械箱', lm: 3, pid: 4801, r: [one(AMMO, 30), one(4490, 10)] },
  2: { d: 30, n: '歼灭炮弹与橙色军械箱', lm: 3, pid: 4802, r: [one(AMMO, 160), one(4590, 20)] },
  3: { d: 68, n: '歼灭炮弹与红色军械箱', lm: 2, pid: 4803, r: [one(AMMO, 400), one(4690, 30)] },
  4: { d: 12, n: '随时补充弹药，不限次数', lm: -1, pid: 4804, r: [one(AMMO, 60)] },
};

const places = (t: number, best: number): RankAwardRow[] => ([[1, 1, 3000], [2, 2, 2000], [3, 3, 1500], [4, 10, 1000], [11, 20, 0], [21, 50, 0]] as const)
  .map(([k, v, s], place) => ({ t, n: { k, v }, s, r: [one(4790, best - place * 8), one(1, (best - place * 8) * 20)] }));

const CONFIG = {
  iiVo: {
    sc: AMMO, bc: PRICE, ss: POINTS, ra: [14, 15], ar: BOXES,
    ic: Object.fromEntries(Object.keys(BOXES).map((count, place) => [count, `jm_img_box${place + 1}`])),
  },
  mVo: Object.fromEntries(TARGETS.map(({ shots, ...target }) => [target.id, {
    ...target, r: [...target.r], s: shots.map(([k, v]) => ({ k, v })), sk: `jm_mc_boss${target.id}`, si: `jm_img_boss${target.id}_png`,
  }])),
  tVo: Object.fromEntries(TASKS.map(({ id, d, v, l, r }) => [id, { id, d, v, l, r }])),
  pVo: PACKS,
  rVo: [...places(0, 50), ...places(1, 80)],
};

/** Both rankings: this server's players, and those of all servers. */
const RANKINGS = [
  { type: 14, name: '歼灭行动本服排行', of: ({ sid, zeal }: Neighbour, _: World, role: Role) => (sid === role.sid ? pointsOf(zeal) : 0) },
  { type: 15, name: '歼灭行动跨服排行', of: ({ zeal }: Neighbour) => pointsOf(zeal) },
];
const pointsOf = (zeal: number) => Math.floor(zeal * 420) * POINTS;

/** Shots, their boxes and purchases last as long as the event; machines are new each day. */
const shooting = inRound(ACTIVITY, 'annihilate', () => ({
  day: 0, hits: {} as Record<number, number>, kills: [] as number[], shots: 0,
  total: 0, boxes: [] as number[], packs: {} as Record<number, number>,
}), (role, { total }) => {
  for (const [table, { name, of }] of RANKINGS.entries()) {
    const awards = CONFIG.rVo.filter(({ t }) => t === table).map(({ n, s, r }) => ({ from: n.k, to: n.v, least: s, awards: r as Amount[] }));
    payRank(role, name, total * POINTS, of, awards);
  }
});
const today = daily(shooting, () => ({ hits: {}, kills: [], shots: 0 }));

const tasks = eventTasks(ACTIVITY, TASKS, (uml) => ({ uml }));

activity(ACTIVITY, {
  template: { n: '歼灭行动', dr: 1 },
  runs: { lasts: 10, closed: 0, every: 14 },
  record(role): AnnihilateRecord {
    const { hits, kills, total, boxes, packs } = today(role);
    return { cVo: CONFIG, ms: hits, hgk: kills, ss: total, hg: boxes, dml: tasks.progressOf(role), hb: packs, cs: 1 };
  },
});

function drawn(role: Role, shots: (typeof TARGETS)[number]['shots']): Amount {
  const sum = shots.reduce((all, [weight]) => all + weight, 0);
  let at = role.world.random() * sum;
  return (shots.find(([weight]) => (at -= weight) < 0) ?? shots[0])[1];
}

on(2140, (role, { mId, num }) => {
  mustRun(role, ACTIVITY);
  const state = today(role);
  const target = TARGETS.find(({ id }) => id === mId) ?? refuse(NOT_POSSIBLE);
  const left = target.d - (state.hits[mId] ?? 0);
  if (!left) refuse(DESTROYED);
  const count = Math.min(left, num === ALL ? Number(owned(role, AMMO)) : 1);
  if (count < 1) refuse(NOT_POSSIBLE);
  pay(role, [one(AMMO, count)]);
  state.hits[mId] = (state.hits[mId] ?? 0) + count;
  state.total += count;
  state.shots += count;
  const won = new Map<number, number>();
  for (let shot = 0; shot < count; shot++) {
    const { k, v } = drawn(role, target.shots);
    won.set(k, (won.get(k) ?? 0) + Number(v));
  }
  return { ss: state.total, ms: { [mId]: state.hits[mId] }, ob: grant(role, [...won].map(([k, v]) => one(k, v))) };
});

const claimBox = prizes(ACTIVITY, (role) => today(role).boxes, (role) => stepsTo(BOXES, today(role).total));
on(2141, (role, { cnt }) => ({ hg: [cnt], ob: claimBox(role, cnt) }));

on(2142, (role, { taskId }) => {
  const { progress: uml, ob } = tasks.claim(role, taskId);
  return { uml, ob };
});

const claimKill = prizes(ACTIVITY, (role) => today(role).kills, (role) => (
  TARGETS.map(({ id, d, r }) => ({ id, awards: [...r], isReached: today(role).hits[id] === d }))
));
on(2143, (role, { mId }) => ({ hgk: [mId], ob: claimKill(role, mId) }));

on(2144, (role, { num }) => {
  mustRun(role, ACTIVITY);
  const count = Math.floor(num);
  if (!(count >= 1 && count <= MOST)) refuse(NOT_POSSIBLE);
  pay(role, [one(PRICE.k, PRICE.v * count)]);
  grant(role, [one(AMMO, count)]);
  return {};
});

on(2150, (role) => ({ ms: today(role).hits }));

eventPacks(
  ACTIVITY, Object.entries(PACKS).map(([id, { pid, lm, r }]) => ({ id: Number(id), pid, limit: lm, awards: r })),
  (role) => today(role).packs, (uhb) => ({ uhb }),
);

for (const { type, of } of RANKINGS) ranking(type, { own: (role) => today(role).total * POINTS, of });

veteran('annihilate', ({ world }) => ({
  day: dayOf(world.now()), hits: { 1: 40, 2: 36 }, kills: [], shots: 8, total: 216, boxes: [50], packs: { 1: 3, 2: 1 },
}));
