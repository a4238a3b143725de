import { type KeyValue, keyValues } from '../core/tables/keyValues.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { user } from '../core/user.ts';

type Setting = keyof ReturnType<typeof TableReader.getInit<'legion_init'>>;
/** Research by its id, and the level that it must have reached. */
export type ScienceCondition = KeyValue;
/** From which level on which conditions hold. */
export type ScienceSteps = ReadonlyMap<number, readonly ScienceCondition[]>;

const getInitValue = (key: Setting): string => TableReader.getInit('legion_init')[key];
const getNumber = (key: Setting) => Number.parseInt(getInitValue(key), 10);

/** "1,1101:3;1102:3|6,1101:7": from level 1 and from level 6 on. */
function stepsOf(id: number): [level: number, conditions: ScienceCondition[]][] {
  const { pretech = '' } = TableReader.row('legion_legionskill', id) ?? {};
  return pretech.split('|').filter((step) => step && step !== ',').map((step) => {
    const [level, conditions] = step.split(',');
    return [Number(level), keyValues.str2kv(conditions)];
  });
}

/** The tables of the legion. */
export const LegionConfig = {
  getInitValue,
  getNameLimitLength: () => getNumber('legionNamelimit'),
  getNoticeLimitLength: () => getNumber('bannerLimit'),
  getRecruitLimit: () => getNumber('recruitLimit'),
  getKickLimit: () => getNumber('kickLimit'),
  getSubLeader: () => getNumber('subLeader'),
  /** The whole of a day's support. */
  getMaxSuppValue: () => getNumber('worshipLimit'),

  getLevelConfig: (level: number) => TableReader.row('legion_legionlevel', level),
  /** What a job may do. */
  getMemberConfig: (job: number | undefined) => TableReader.row('legion_legionmember', job ?? 0),
  getFlagConfig: (id: number) => TableReader.row('legion_flag', id),

  getLegionskillConf: () => TableReader.rows('legion_legionskill'),
  getLegionskillConfById: (id: number) => TableReader.row('legion_legionskill', id),
  getLegionGroupConf: () => TableReader.rows('legion_legionskillgroup'),
  getLegionSpeedItemConf: () => TableReader.rows('legion_skillspeeditem'),
  getLegionSpeedItemConfById: (id: number) => TableReader.row('legion_skillspeeditem', id),
  getLegionWorshipConf: () => TableReader.rows('legion_worship'),
  getLegionWorshipConfById: (id: number) => TableReader.row('legion_worship', id),
  getLegionWorshipGifyConf: () => TableReader.rows('legion_worshipgift'),
  getLegionWorshipGifyConfById: (id: number) => TableReader.row('legion_worshipgift', id),

  /** What opens a piece of research. */
  getScienceLockCondt: (id: number): readonly ScienceCondition[] => stepsOf(id)[0]?.[1] ?? [],

  judeScienceLockByCondi: (conditions: readonly ScienceCondition[]): boolean =>
    conditions.every(({ k, v }) => (user.legionScience.scienceVoMap.get(k)?.scienLv ?? 0) >= v),

  /** Keeps what the levels of a piece of research need, for `judeCanUpScience`. */
  getScienceUpCondt(id: number): void {
    const steps = stepsOf(id);
    user.legionScience.scienceUpData.set(id, steps.length ? new Map(steps) : undefined);
  },

  /** Whether a level can be studied, and what it needs of other research. */
  judeCanUpScience(id: number, level: number): [isMet: boolean, conditions: readonly ScienceCondition[]] {
    const steps = [...(user.legionScience.scienceUpData.get(id) ?? [])].sort(([a], [b]) => a - b);
    const step = level === 0 ? steps[0] : steps.findLast(([from]) => from <= level);
    const conditions = step?.[1] ?? [];
    return [LegionConfig.judeScienceLockByCondi(conditions), conditions];
  },
};
