import { i18n, tr2 } from '../../core/i18n.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { getAttrStr as lineOf, getAttrValue, shownAttr } from '../../core/values/getAttrStr.ts';
import type { Label } from '../../engine/text/Label.ts';
import { HeroArmsConfig } from './HeroArmsConfig.ts';
import { getHeroArmsMaxStep } from './costs.ts';

const { heroArmsVo, heroArmsMarkLvVo } = HeroArmsConfig;

/** An attribute now and after the next step. */
export interface HeroArmsAttrStepData {
  attrId: number;
  curValue: number;
  nextValue: number;
  isMax: boolean;
}

const LINE = 212;
/** Of the four base values the first two belong to the levels, the others to the steps. */
const OF_LEVELS = 2;

const times = (pairs: string, factor: number): KeyValue[] => keyValues.toPairList(pairs).map(({ k, v }) => ({ k, v: v * factor }));

export const getAttrBase = (tid: number): KeyValue[] => keyValues.toPairList(heroArmsVo(tid)!.attribute);
export const getAttrLv = (tid: number, level: number): KeyValue[] => times(heroArmsVo(tid)!.upgradeattr, level);
export const getAttrStep = (tid: number, step: number): KeyValue[] => times(heroArmsVo(tid)!.advanceattr, step);

/** All that the levels give, with their share of the base. */
export const getLevelAttrs = (tid: number, level: number): KeyValue[] =>
  keyValues.mergekvs(getAttrLv(tid, level), getAttrBase(tid).slice(0, OF_LEVELS));

export const getStepAttrs = (tid: number, step: number): KeyValue[] =>
  keyValues.mergekvs(getAttrStep(tid, step), getAttrBase(tid).slice(OF_LEVELS));

export const getAttrTotal = (tid: number, level: number, step: number): KeyValue[] =>
  keyValues.mergekvs(getLevelAttrs(tid, level), getStepAttrs(tid, step));

export const getAttrMark = (level: number): KeyValue[] => keyValues.toPairList(heroArmsMarkLvVo(level)?.attribute);

/** Texts that name what marks give; at level 0 what the first level will. */
export const getAttrMarkDesc = (level: number): number[] =>
  (heroArmsMarkLvVo(level) ?? heroArmsMarkLvVo(1))!.desc.split(';').map(Number);

export function getAttrStepShowList(tid: number, step: number): HeroArmsAttrStepData[] {
  const isMax = step >= getHeroArmsMaxStep(tid);
  const next = getStepAttrs(tid, isMax ? step : step + 1);
  return getStepAttrs(tid, step).map(({ k, v }, line) => ({ attrId: k, curValue: v, nextValue: next[line].v, isMax }));
}

/** As the common line of an attribute, under a name of its own. */
export const getAttrStr = (id: number, name: string, value: number, colour: string): string =>
  i18n(LINE, name, colour, getAttrValue(id, value));

/** An attribute a label; labels without one are empty. */
export function showAttrs(labels: readonly Label[], pairs: readonly KeyValue[], colour: string): void {
  labels.forEach((label, line) => {
    const pair = pairs.at(line);
    label.textFlow = pair ? tr2(lineOf(shownAttr(pair.k), pair.v, colour)) : [];
  });
}
