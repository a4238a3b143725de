import { TableReader } from '../core/tables/TableReader.ts';

type Setting = keyof ReturnType<typeof TableReader.getInit<'legion_init'>>;

const getInitValue = (key: Setting): string => TableReader.getInit('legion_init')[key];
const getNumber = (key: Setting) => Number.parseInt(getInitValue(key), 10);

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
};
