import { keyValues, type KeyValue } from '../../../core/tables/keyValues.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';

export type SignDay = Tables['welfare_month'];
export type SignTier = Tables['welfare_monthacc'];

/** What multiplies a day's reward. */
export const SignRateKind = { FREERATE: 0, VIPRATE: 1, MONTHRATE: 2, SUPERRATE: 3 } as const;
/** Of a day, and of the reward for several: still ahead, to be claimed, claimed, missed. */
export const SignRewardState = { NOFINISH: 0, ISFINISH: 1, ISRECEIVE: 2, REGET: 3 } as const;

export const DailySignConfig = {
  /** What signing a missed day costs, by how many there were. */
  repairSignCostMap: new Map<number, KeyValue>(),

  init(): void {
    const entries = String(DailySignConfig.getInitValue('repairSignCost') ?? '').split('|').filter(Boolean);
    DailySignConfig.repairSignCostMap = new Map(entries.map((entry) => {
      const [ordinal, cost] = entry.split(',');
      return [Number(ordinal), keyValues.toPair(cost)];
    }));
  },

  getMonthConfig: (group: number): SignDay[] => TableReader.rows('welfare_month').filter((row) => row.group === group),
  getCurMonthConfig: (group: number): SignTier[] => TableReader.rows('welfare_monthacc').filter((row) => row.group === group),
  getMonthAccConfigByday: (group: number, index: number): SignTier | undefined => DailySignConfig.getCurMonthConfig(group)[index],
  getRepairNum: (vip: number) => TableReader.row('welfare_repairsign', vip),
  getInitValue: (key: keyof Tables['welfare_init']): string | undefined => TableReader.getInit('welfare_init')[key],
};
