import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { keyValues, type KeyValue } from '../../core/tables/keyValues.ts';
import { ForbidAreaConfig } from './ForbidAreaConfig.ts';
import { ForbidConst } from './forbidAreaKinds.ts';

// The rows that the area's screens list, made from its tables and from what the server tells.

export interface StageRow {
  confCust: number;
  /** For the first victory, and for a sweep. */
  award: AwardEntry[];
  mopAward: AwardEntry[];
  /** The stage that comes next, and the last one that is unlocked. */
  curCanChallCus: number;
  lockMaxCust: number;
  sumCust: number;
  costRaid: KeyValue;
}

export interface SupplyRow {
  confData: Tables['forbiddenarea_supplygift'];
  remaNum: number;
}

export interface TaskProgress {
  /** How far it is. */
  p: number;
  /** 1: finished. */
  f?: number;
  /** 1: claimed. */
  r?: number;
}

export interface ForbidTaskRow {
  id: number;
  des: string;
  award: AwardEntry[];
  curPro: number;
  sumPro: number;
  state: number;
}

/** Rows of "forbiddenarea_arraybuff". */
export interface Amplified {
  /** The present one; 0 before the first step. */
  k: number;
  /** The next one, if there is one. */
  v?: number;
}

export interface AmplificationRow {
  id: number;
  ampName: string;
  icon: string;
  /** Level. */
  lv: number;
  curDes: string;
  nextDes?: string;
  isMax: boolean;
  /** Of the next level. */
  cost: KeyValue;
}

export interface ServerGoal {
  id: number;
  type: number;
  /** From how many stages of the whole server on it works, and what it does. */
  fullSerCusCond: number;
  fullSerAwaDes: string;
  award: AwardEntry[];
  /** What the personal award needs: stages of the server, and the player's own. */
  perAwardCond: KeyValue[];
  realFullSerCusNum: number;
  perChangCusNum: number;
  /** States of the personal award and of the server's. */
  state1: number;
  state2: number;
  fullSerAward: AwardEntry[];
  hasFullSerAward: boolean;
}

export interface BossBoxRow {
  value: number;
  awardArr: AwardEntry[];
  imgIcon: string;
  receState: number;
  posX: number;
}

const LAST_RANK = 10_000;
const BEYOND = 2784;
const pairs = (text: string | undefined) => keyValues.toPairList(text);
const { NOTATTAIN, NOTGET, HASGET } = RewardState;

export function stageRows(passed: number, unlocked: number): Record<number, StageRow> {
  const sumCust = Number(ForbidAreaConfig.getMaxbarrier());
  const costRaid = keyValues.toPair(ForbidAreaConfig.getMopCost());
  return Object.fromEntries(ForbidAreaConfig.getForbidBarreConf().map(({ id, rewards, moprewards }) => [id, {
    confCust: id, award: pairs(rewards), mopAward: pairs(moprewards), curCanChallCus: passed + 1, lockMaxCust: unlocked, sumCust, costRaid,
  }]));
}

export const supplyRows = (bought: Record<number, number> = {}): Record<number, SupplyRow> =>
  Object.fromEntries(ForbidAreaConfig.getForbidSuppGiftConf().map((confData) =>
    [confData.id, { confData, remaNum: confData.num - (bought[confData.id] ?? 0) }]));

export const taskRows = (progress: Record<number, TaskProgress> = {}): ForbidTaskRow[] =>
  ForbidAreaConfig.getForbidTaskConf().flatMap(({ id, desc, rewards, value }) => {
    const task = progress[id];
    return task ? {
      id, des: desc, award: pairs(rewards), curPro: Math.trunc(task.p), sumPro: value,
      state: task.r ? HASGET : task.f ? NOTGET : NOTATTAIN,
    } : [];
  });

export function amplificationRow(id: number, { k, v }: Amplified = { k: 0 }): AmplificationRow {
  const current = k ? ForbidAreaConfig.getFbArrBuffConfById(k) : ForbidAreaConfig.getFbBuffConfByPosAndLv(id, 1);
  const next = k ? v && ForbidAreaConfig.getFbArrBuffConfById(v) : ForbidAreaConfig.getFbBuffConfByPosAndLv(id, 2);
  const place = ForbidConst.ampIdArr.indexOf(id as 1);
  const nameAt = (list: string) => list.split(';')[place] ?? '';
  return {
    id, ampName: nameAt(ForbidAreaConfig.getSkillName()), icon: nameAt(ForbidAreaConfig.getSkillIcon()), lv: current?.level ?? 1,
    curDes: current?.describe ?? '', nextDes: next ? next.describe : undefined, isMax: !next,
    cost: pairs(current?.cost)[0] ?? { k: 0, v: 0 },
  };
}

export const serverGoals = (all: number, own: number, claimed: readonly number[], claimedAll: readonly number[]): ServerGoal[] =>
  ForbidAreaConfig.getForbidServChallConf().map((row) => {
    const perAwardCond = pairs(row.prewardscond);
    const hasFullSerAward = Boolean(row.isitemawards);
    const isReached = all >= perAwardCond[0].v;
    return {
      id: row.id, type: row.type, fullSerCusCond: row.layer, fullSerAwaDes: row.servicerewardsdesc, award: pairs(row.prewards),
      perAwardCond, realFullSerCusNum: all, perChangCusNum: own, fullSerAward: pairs(row.value), hasFullSerAward,
      state1: claimed.includes(row.id) ? HASGET : isReached && own >= perAwardCond[1].v ? NOTGET : NOTATTAIN,
      state2: claimedAll.includes(row.id) ? HASGET : hasFullSerAward && isReached ? NOTGET : NOTATTAIN,
    };
  });

/** The personal awards that have come within reach. The server's own come with the next load. */
export function refreshGoals(goals: readonly ServerGoal[], all: number, own: number): void {
  for (const goal of goals) {
    const [server, personal] = goal.perAwardCond;
    if (goal.state1 === NOTATTAIN && all >= server.v && own >= personal.v) goal.state1 = NOTGET;
    Object.assign(goal, { realFullSerCusNum: all, perChangCusNum: own });
  }
}

export const rankAwards = (): { rankDes: string; award: AwardEntry[] }[] =>
  ForbidAreaConfig.getForbidBossRankConf().map(({ level, rewards }) => {
    const [from, to] = (String(level).match(/\d+/g) ?? []).map(Number);
    const rankDes = to > LAST_RANK ? i18n(BEYOND, from - 1) : from === to ? String(from) : `${from}-${to}`;
    return { rankDes, award: pairs(rewards) };
  });

/** Damage, awards and picture of each box. */
const boxes = () => ForbidAreaConfig.getBOSSHurtRewards().split('|').map((entry) => entry.split(','));

export function bossBoxes(damage: number, claimed: readonly number[]): BossBoxRow[] {
  const all = boxes();
  return all.map(([threshold, awards, imgIcon], i) => {
    const value = Number.parseInt(threshold, 10);
    return {
      value, awardArr: pairs(awards), imgIcon, posX: (ForbidConst.bosGrpWd / all.length) * (i + 1) - ForbidConst.bosWdhalf - 10,
      receState: claimed.includes(value) ? HASGET : damage >= value ? NOTGET : NOTATTAIN,
    };
  });
}

/** The end of the damage bar: its last box. */
export const lastThreshold = () => Number.parseInt(boxes().at(-1)![0], 10);

/** Where damage lies on the bar: its boxes stand at even steps whatever their numbers, and between two it fills evenly. */
export function damageOnBar(damage: number): number {
  const thresholds = boxes().map(([threshold]) => Number.parseInt(threshold, 10));
  const step = lastThreshold() / thresholds.length;
  const next = thresholds.findIndex((threshold) => threshold > damage);
  if (next < 0) return lastThreshold();
  const from = thresholds[next - 1] ?? 0;
  return (next + (damage - from) / (thresholds[next] - from)) * step;
}
