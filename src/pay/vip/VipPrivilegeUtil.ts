import { TableReader } from '../../core/tables/TableReader.ts';

/** Shares stand as fractions in the tables. */
export const percent = (share: number | string) => `${Math.round(Number(share) * 100)}%`;

export const VipPrivilegeUtil = {
  /** Attributes written as "401:0.05;100:20", in words. */
  getTipStr: (list: string): string =>
    list.split(';').filter(Boolean).map((pair) => {
      const [id, value = ''] = pair.split(':');
      const name = TableReader.row('fight_attribute', Number(id))?.name ?? '';
      return name + (value.includes('.') ? percent(value) : value);
    }).join(','),
};
