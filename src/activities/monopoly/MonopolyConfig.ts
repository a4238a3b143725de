import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';

export type MonopolyCell = Tables['monopoly_cell'];

/** All other cells bring an item. */
export const MonopolyCellType = { FIRST: -1, END: 2 } as const;
export const MonopolyThrowNum = { ONE: 1, TEN: 10 } as const;
export const MonopolyEvent = { THROW_GO_FINISH: 'THROW_GO_FINISH' } as const;

const text = (name: keyof Tables['monopoly_init']): string => TableReader.getInit('monopoly_init')[name] ?? '';
const amount = (name: keyof Tables['monopoly_init']): KeyValue => keyValues.str2kv1(text(name));

/** The dice board's tables. */
export const MonopolyConfig = {
  getInitValue: text,
  getNormalItem: () => amount('normalItem'),
  /** Ten throws cost so many single ones. */
  getDiscountTen: () => Number.parseInt(text('discountten'), 10),
  getNormalPay: () => amount('normalPay'),
  getNormalMoney: () => amount('normalMoney'),
  getDiscountPay: () => amount('discountPay'),
  getDiscountTenPay: () => amount('discountTenPay'),
  getMonopolyCellConf: () => TableReader.rows('monopoly_cell'),
  getMonopolyCellConfById: (cell: number) => TableReader.row('monopoly_cell', cell),
};

declare global {
  interface BusData {
    [MonopolyEvent.THROW_GO_FINISH]: { num: number };
  }
}
