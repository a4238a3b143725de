import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { HeroArmsConfig } from './HeroArmsConfig.ts';
import type { HeroArmsRecord } from './HeroArmsModel.ts';

const { heroArmsVo, heroArmsStepUpVo, heroArmsUpVo, heroArmsMarkLvVo } = HeroArmsConfig;

const valueOf = (pairs: readonly KeyValue[], key: number) => pairs.find(({ k }) => k === key)?.v;
/** The whole numbers above one, up to the other. */
const above = (from: number, to: number) => Array.from({ length: Math.max(0, to - from) }, (_, index) => from + 1 + index);

export const getHeroArmsMaxStep = (tid: number): number => heroArmsVo(tid)!.limit;
/** The level cap at a step; at the highest one it is the highest level. */
export const getLevelLimit = (step: number): number => heroArmsStepUpVo(step)!.levellimit;
export const getHeroArmsMaxLv = (tid: number): number => getLevelLimit(getHeroArmsMaxStep(tid));

export const getHasMark = (quality: number): boolean => HeroArmsConfig.markColor.includes(quality);
export const getMarkCount = (quality: number): number => valueOf(HeroArmsConfig.markNum, quality) ?? 0;
export const getMarkLockNum = (quality: number): number => valueOf(HeroArmsConfig.lockNum, quality) ?? 0;
export const getMarkMaxLevel = (quality: number): number => valueOf(HeroArmsConfig.maxLevel, quality) ?? 0;

/** The next levels, as if the step did not end them. */
export function getLevelCost(tid: number, level = 0, count = 1): KeyValue {
  const levels = above(level, Math.min(level + count, getHeroArmsMaxLv(tid)));
  return keyValues.sumListItem(levels.flatMap((next) => keyValues.toPairList(heroArmsUpVo(next)?.upgradeitem)))[0];
}

/** The levels that a tap for so many brings: the arm's step ends them. Past its end the button goes on naming all. */
export function getRaise({ lv = 0, step = 0 }: HeroArmsRecord, count: number): number {
  const room = getLevelLimit(step) - lv;
  return room > 0 ? Math.min(count, room) : count;
}

export const getRaiseCost = (arm: HeroArmsRecord, count: number): KeyValue => getLevelCost(arm.tid, arm.lv, getRaise(arm, count));

/** One step costs goods and, from some on, the arm's own fragments, by its quality. */
function costOfStep(tid: number, step: number): KeyValue[] {
  const { armspatchid, quality } = heroArmsVo(tid)!;
  const { upgradeitem, expend } = heroArmsStepUpVo(step)!;
  const fragments = keyValues.toPairList(expend).findLast(({ k, v }) => k === quality && v)?.v;
  return [...keyValues.toPairList(upgradeitem), ...(fragments ? [{ k: armspatchid, v: fragments }] : [])];
}

export const getStepCost = (tid: number, step: number): KeyValue[] =>
  (step < getHeroArmsMaxStep(tid) ? costOfStep(tid, step + 1) : []);

export const getStepCostBefore = (tid: number, step: number): KeyValue[] =>
  keyValues.sumListItem(above(0, step).flatMap((reached) => costOfStep(tid, reached)));

export function getMarkLevelCost(tid: number, level: number, count = 1): KeyValue[] {
  const { armspatchid, quality } = heroArmsVo(tid)!;
  const levels = above(level, Math.min(level + count, getMarkMaxLevel(quality)));
  return keyValues.sumListItem(levels.flatMap((next) => {
    const row = heroArmsMarkLvVo(next);
    return [...keyValues.toPairList(row?.upgradeitem), ...(row?.patchnum ? [{ k: armspatchid, v: row.patchnum }] : [])];
  }));
}

/** What a lock costs that brings the locked marks to this number; nothing where no price is set. */
export function getLockCostByCount(count: number): KeyValue | undefined {
  const prices = HeroArmsConfig.lockCost.split('|').map((entry) => entry.split(';'));
  const price = prices.find(([locked]) => Number(locked) === count)?.[1];
  return price ? keyValues.str2kv1(price) : undefined;
}
