import { TableReader } from '../../core/tables/TableReader.ts';

/** What is sold for money, and what VIP levels bring. */
export const RechargeConfig = {
  /** Activities have the ids of their products in texts, too. */
  getRechargeByid: (product: number | string) => TableReader.row('recharge_base', Number(product)),
  /** Nothing above the highest level. */
  getRechargeLimit: (level: number) => TableReader.row('vip_level', level),
  getGiftConfig: (level: number) => TableReader.row('vip_exclusivegift', level),
  getSaleGiftConfig: (level: number) => TableReader.row('vip_preferentialgift', level),
};
