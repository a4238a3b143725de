/*
 * Runs an event in which points open a ladder of rewards, with a machine that changes from round
 * to round. Points are a grantable thing, so packs and missions give them like any other award,
 * and the kind registered here adds them to the player's plan. Missions come from one table and
 * have to be claimed in order within their chain; the ladder comes from another, filtered by the
 * round's version. Chosen places are stored from 0 but told to the client from 1, and are
 * converted on the way in and out.
 */
import type { BuildPlan } from '../../../src/activities/buildPlan/BuildPlanModel.ts';
import { PackKind } from '../../../src/activities/chosenPacks/PackKind.ts';
import { table } from '../../tables.ts';
import { activity, refresh, roundFor } from '../activities.ts';
import { amountsOf, kind } from '../bag.ts';
import { on, refuse, type Role } from '../game.ts';
import { veteran } from '../veteran.ts';
import { chosenPacks, type StockedPack } from './chosenPacks.ts';
import { type AllProgress, eventTasks, inRound, prizes } from './parts.ts';

const ACTIVITY = 10027;
const NOT_POSSIBLE = 1001;
/** Points are given as a thing, wherever they come from. */
const POINTS = 34;

/** What the rounds build in turn: as it moves, and as the last reward of the round's ladder. */
const MACHINES = [{ m: 210060, prize: '21006:1' }, { m: 230050, prize: '23005:1' }];

const { free, item, money } = PackKind;
const PACKS: StockedPack[] = [
  { id: 1, kind: free, name: '启程补给', limit: 1, fixed: amountsOf('34:20'), boxes: [amountsOf('1021:2;1012:5;1081:1')] },
  {
    id: 2, kind: item, name: '军需自选礼包', limit: 3, cost: '1:200', fixed: amountsOf('34:50'),
    boxes: [amountsOf('1013:3;1022:2;1081:5'), amountsOf('1012:10;1011:20;1002:40')],
  },
  { id: 3, kind: money, name: '备战自选礼包', limit: 2, cost: 4841, fixed: amountsOf('34:50;1:60'), boxes: [amountsOf('1013:3;1022:2;1081:5')] },
  {
    id: 4, kind: money, name: '精锐自选礼包', limit: 2, cost: 4842, fixed: amountsOf('34:100;1:300'),
    boxes: [amountsOf('1013:8;1022:5;1214:1'), amountsOf('1012:20;1011:40;1002:80')],
  },
  {
    id: 5, kind: money, name: '王牌自选礼包', limit: 1, cost: 4843, fixed: amountsOf('34:200;1:980'),
    boxes: [amountsOf('3006:15;4005:15;5005:15;6005:15'), amountsOf('1214:3;1022:12;1013:20'), amountsOf('1012:40;1011:80;1081:20')],
  },
];
/**
 * Built once, as nothing in it depends on the player. Costs go out as text, be they an item with
 * its count or a product number.
 */
const PACKS_TOLD = PACKS.map(({ id, kind: bt, name, limit: time, fixed: fixItem, boxes, cost = '' }) => ({
  id, bt, name, time, fixItem, selfItemNum: boxes.length, selfItem: Object.fromEntries(boxes.map((things, i) => [i + 1, things])), cost: String(cost),
}));

const plan = inRound(ACTIVITY, 'buildPlan', () => ({
  points: 0, pg: [] as number[], had: {} as Record<number, number>, chosen: {} as Record<number, Record<number, number>>,
}));
/** What lies in the boxes of packs: the client counts from 1. */
const chosenOf = (role: Role) => Object.fromEntries(Object.entries(plan(role).chosen).map(([id, boxes]) => (
  [id, Object.fromEntries(Object.entries(boxes).map(([box, place]) => [box, place + 1]))]
)));
/**
 * The round number picks the machine by remainder: rounds 0, 1 and 2 give 0, 1 and 0. The ladder
 * is filtered by the same number, so a further machine also needs rows with its ver in
 * buildplan_reward.
 */
const versionOf = (role: Role) => Math.floor(roundFor(role, ACTIVITY)) % MACHINES.length;

const rows = () => Object.values(table('buildplan_task'));
const listOf = (progress: AllProgress) => Object.entries(progress).map(([id, state]) => ({ id: Number(id), ...state }));
/**
 * The table's column counts names what a mission counts, and becomes the text that eventTasks
 * takes as of.
 */
const missions = eventTasks(
  ACTIVITY, rows().map(({ value, reward, counts, ...row }) => ({ ...row, of: String(counts), v: value, r: amountsOf(reward) })),
  (progress) => ({ uml: listOf(progress) }), 'round',
);

// A grant of thing 34 ends up here: the 20 from pack 1 turn 600 points into 620, and given then
// sends the new total to the client.
kind({
  from: POINTS, to: POINTS, isPoints: true,
  give: (role, _id, count) => void (plan(role).points += count),
  given: (role) => refresh(role, ACTIVITY, { p: plan(role).points }),
});

activity(ACTIVITY, {
  template: { n: '备战计划', dr: 1 },
  runs: { lasts: 7, every: 28 },
  record(role): BuildPlan {
    const { points: p, pg, had: gb } = plan(role);
    const parVer = versionOf(role);
    const { m, prize } = MACHINES[parVer];
    return { p, pg, gb, si: chosenOf(role), parVer, vo: { m, r: amountsOf(prize), packVos: PACKS_TOLD }, miss: listOf(missions.progressOf(role)) } as BuildPlan;
  },
});

on(2155, (role, { taskId }) => {
  const { chain, num } = table('buildplan_task')[taskId] ?? refuse(NOT_POSSIBLE);
  // A mission can be claimed once those of its chain with a lower num have been taken: num 3 needs
  // 1 and 2. Being finished isn't enough for them, as the check looks at r.
  const before = rows().filter((row) => row.chain === chain && row.num < num);
  const progressNow = missions.progressOf(role);
  if (before.some(({ id }) => !progressNow[id].r)) refuse(NOT_POSSIBLE);
  const { progress, ob } = missions.claim(role, taskId);
  return { uml: listOf(progress), ob };
});

/**
 * Rows of the other machine's ladder are left out, so their ids can't be claimed in this round.
 */
const claimReward = prizes(ACTIVITY, (role) => plan(role).pg, (role) => (
  Object.values(table('buildplan_reward')).filter(({ ver }) => ver === versionOf(role))
    .map(({ id, integral, reward }) => ({ id, awards: amountsOf(reward), isReached: plan(role).points >= integral }))
));
// The fields are evaluated in order, so the claim has run before pg is read for the answer.
on(2156, (role, { id }) => ({ ob: claimReward(role, id), pg: plan(role).pg }));

const packs = chosenPacks(ACTIVITY, PACKS, plan, (gb) => ({ gb }));
on(2154, (role, { index }) => {
  const ob = packs.take(role, index);
  return { gb: plan(role).had, ob };
});
on(2157, (role, { index, box, itemIndex }) => {
  // The client's 1 is place 0 here. An itemIndex of 0 becomes -1, where no box holds anything, so
  // choose refuses it.
  packs.choose(role, index, box, itemIndex - 1);
  return { si: chosenOf(role) };
});

// Places count from 0 here, so pack 1 holds the second thing of its box. Pack 4 has one of two
// boxes filled and can't be bought yet.
veteran('buildPlan', () => ({ points: 620, pg: [1, 11], had: { 1: 1, 3: 1 }, chosen: { 1: { 1: 1 }, 3: { 1: 0 }, 4: { 1: 2 } } }));
veteran(`tasks${ACTIVITY}`, () => ({
  taken: [1, 11, 12, 21, 31, 32, 41], before: { waveWon: 500, 3452: 190, drawn: 68, 3570: 100, 'spent:1': 1500 },
}));
