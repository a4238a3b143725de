import type { AwardEntry } from '../../core/items/Item.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { rangeOf } from '../../core/tables/ranges.ts';
import { TableReader } from '../../core/tables/TableReader.ts';

type Setting = keyof ReturnType<typeof TableReader.getInit<'legdungeons_init'>>;

export interface RankAward {
  firstRank: number;
  rearRank: number;
  awards: AwardEntry[];
}

/** The tables of the tower. */
export class LegionDungeonConfig {
  static rankAwardItemDatas: RankAward[] = [];
  /** By floor, in their order; floors without an award are missing. */
  static passAwardDataMap = new Map<number, AwardEntry[]>();

  static init(): void {
    LegionDungeonConfig.rankAwardItemDatas = TableReader.rows('legdungeons_fubenrank').map(({ rank, rankgift }) => {
      const [firstRank, rearRank] = rangeOf(rank);
      return { firstRank, rearRank, awards: keyValues.str2kv(rankgift) };
    });
    LegionDungeonConfig.passAwardDataMap = new Map(
      TableReader.rows('legdungeons_fubennpc').filter(({ passgift }) => passgift).map(({ id, passgift }) => [id, keyValues.str2kv(passgift)]),
    );
  }

  static getInitValue(key: Setting): string {
    return TableReader.getInit('legdungeons_init')[key];
  }

  static getBuyCostConfigData(): KeyValue[] {
    return keyValues.str2kv(LegionDungeonConfig.getInitValue('buyCost'));
  }

  static getInspireCosts(): KeyValue[] {
    return keyValues.str2kv(LegionDungeonConfig.getInitValue('buyinspire'));
  }

  static getNpcConfig(floor: number): Tables['legdungeons_fubennpc'] | undefined {
    return TableReader.row('legdungeons_fubennpc', floor);
  }
}

/** What the next one costs after so many: the last price holds on. */
export const priceAfter = (prices: readonly KeyValue[], bought: number): KeyValue => prices[Math.min(bought, prices.length - 1)];
