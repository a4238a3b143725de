import { TableReader } from '../core/tables/TableReader.ts';

type GiftRow = Tables['mission_glroygift'];

/** The tables of tasks and of the gifts for their points. */
export const TaskConfig = {
  getInitValue: (key: keyof Tables['mission_init']): string => TableReader.getInit('mission_init')[key],
  getConfigBytaskId: (id: number) => TableReader.row('mission_daily', id),
  getGlroyConfigBytaskId: (id: number) => TableReader.row('mission_glroy', id),
  getNewbieConfigBytaskId: (id: number) => TableReader.row('mission_novice', id),
  getConfigDailyGift: (id: number) => TableReader.row('mission_dailygift', id),
  getGlroyGiftById: (id: number): GiftRow | undefined => TableReader.row('mission_glroygift', id),

  /** The gifts for glory points, one after the other. */
  get glroyTaskConfig(): GiftRow[] {
    return TableReader.rows('mission_glroygift');
  },

  /** The gifts of a day for whoever fights in that level. */
  getDailyGiftId(level: number): number[] {
    return TableReader.rows('mission_dailygift').filter(({ levelarea }) => {
      const [from, to] = levelarea.split(',').map(Number);
      return from <= level && level <= to;
    }).map(({ id }) => id);
  },

  getIsMaxGlroyGift: (id: number): boolean => TaskConfig.glroyTaskConfig.at(-1)?.id === id,
};
