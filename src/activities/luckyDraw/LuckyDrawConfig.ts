import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';

export type LuckDraw = Tables['luckdraw_luckdraw'];

/** A slot that wins a share of the pool; all others bring an item. */
export const POOL_SLOT = 0;

/** The wheel's tables. */
export class LuckyDrawConfig {
  /** One for each slot, clockwise. */
  static luckDraws: LuckDraw[] = [];

  static init(): void {
    LuckyDrawConfig.luckDraws = TableReader.rows('luckdraw_luckdraw');
  }

  static getLuckDrawVo(id: number): LuckDraw | undefined {
    return TableReader.row('luckdraw_luckdraw', id);
  }

  static text(name: keyof Tables['luckdraw_init']): string {
    return TableReader.getInit('luckdraw_init')[name] ?? '';
  }

  static amount(name: keyof Tables['luckdraw_init']): KeyValue {
    return keyValues.str2kv1(LuckyDrawConfig.text(name));
  }
}
