import { TableReader } from '../../core/tables/TableReader.ts';

export const CoinSupplyConfig = {
  getInitValue: (key: keyof Tables['goldsupply_init']): string => TableReader.getInit('goldsupply_init')[key],
  getGoldawards: () => TableReader.rows('goldsupply_goldawards'),
  getGoldawardsById: (level: number) => TableReader.row('goldsupply_goldawards', level),
};
