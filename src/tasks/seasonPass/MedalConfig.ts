import { TableReader } from '../../core/tables/TableReader.ts';

export type PassLevel = Tables['warpass_level'];

/** The tables of the season pass. */
export const MedalConfig = {
  getInitValue: (key: keyof Tables['warpass_init']): string => TableReader.getInit('warpass_init')[key],
  getDailyInitValue: (id: number) => TableReader.row('warpass_daily', id),
  getWeekInitValue: (id: number) => TableReader.row('warpass_week', id),
  getMonthInitValue: (id: number) => TableReader.row('warpass_month', id),
  getGiftInitValue: (id: number) => TableReader.row('warpass_dailygift', id),

  /** The levels of a season's version, from 0 on. */
  warpassInitMap: (version: number): PassLevel[] =>
    TableReader.rows('warpass_level').filter(({ paramver }) => paramver === version),

  /** What a setting holds for a version: "1,2:500|2,1:30". */
  ofVersion(key: keyof Tables['warpass_init'], version: number): string | undefined {
    const entry = MedalConfig.getInitValue(key).split('|').findLast((text) => Number.parseInt(text, 10) === version);
    return entry?.slice(entry.indexOf(',') + 1);
  },
};
