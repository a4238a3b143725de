import { keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';

export type DayReward = Tables['return_dayreward'];
export type ReturnGift = Tables['return_returngift'];

/** What returning players are offered. */
export const BackConfig = {
  getInitValue: (name: keyof Tables['return_init']) => TableReader.getInit('return_init')[name],

  get showPageId(): number {
    return Number(BackConfig.getInitValue('shopId'));
  },

  get newSerGift() {
    return keyValues.str2kv(BackConfig.getInitValue('newSerGift'));
  },

  get stayGift() {
    return keyValues.str2kv(BackConfig.getInitValue('stayGift'));
  },

  getDayReward: () => TableReader.rows('return_dayreward'),
  getReturnGift: () => TableReader.rows('return_returngift'),
  getReturnGiftVo: (id: number) => TableReader.row('return_returngift', id),
};
