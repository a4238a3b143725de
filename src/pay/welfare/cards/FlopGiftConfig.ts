import { type KeyValue, keyValues } from '../../../core/tables/keyValues.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';

type Settings = Tables['flopgift_init'];

/** The tables of the cards. */
export const FlopGiftConfig = {
  getInitVaule: (name: keyof Settings): string => String(TableReader.getInit('flopgift_init')[name] ?? ''),
  amount: (name: 'flopCost' | 'flopItemBuy' | 'activityCost'): KeyValue => keyValues.str2kv1(FlopGiftConfig.getInitVaule(name)),
  /** "name;text|name;text" */
  lines: (name: 'rewardText' | 'commonText') => FlopGiftConfig.getInitVaule(name).split('|').map((line) => line.split(';')),
  getFlopGiftConfig: (id: number) => TableReader.row('flopgift_flopgift', id),
};
