import { TableReader } from '../../core/tables/TableReader.ts';
import { CROSS_SERVER, type MineWar, OWN_SERVER } from './wars.ts';

export type MineRow = Tables['minewar_mine'];
export type MineKindRow = Tables['minewar_city'];

const listOf = (cell: string | undefined, separator: string) => (cell ?? '').split(separator).filter(Boolean);

/** Reads a war's tables. */
class MineWarTables {
  /** The first mine of each area. */
  mineAreaMap = new Map<number, MineRow>();

  constructor(private readonly tables: MineWar['tables']) {}

  getInitValue(key: keyof Tables['minewar_init']): string {
    return TableReader.getInit(this.tables.settings)[key];
  }

  init(): void {
    this.mineAreaMap = new Map(TableReader.rows(this.tables.mines).toReversed().map((row) => [row.minearea, row]));
  }

  getMineDataByindex = (area: number): MineRow[] => TableReader.rows(this.tables.mines).filter(({ minearea }) => minearea === area);
  getMinewarById = (id: number): MineRow | undefined => TableReader.row(this.tables.mines, id);
  getCityByid = (id: number): MineKindRow | undefined => TableReader.row(this.tables.kinds, id);
  /** First and last area of the group that an area belongs to: "6-10". */
  getMineNameByindex = (area: number): string => this.mineAreaMap.get(area)?.minetab ?? '';

  /** "seconds,item:count" for each way to hold a mine longer. */
  get timeOptions(): string[] {
    return listOf(this.getInitValue('miningTimeBuy'), '|');
  }

  /** "sites,share" for each step of the legion's bonus. */
  get bonuses(): { sites: number; share: number }[] {
    return listOf(this.getInitValue('outputBonus'), '|').map((entry) => {
      const [sites, share] = entry.split(',').map(Number);
      return { sites, share };
    });
  }

  getMiningTimeBuy = (i: number): string | undefined => this.timeOptions[i];
  /** "item:price" of each purchase in turn. */
  get miningPrices(): string[] {
    return listOf(this.getInitValue('miningBuy'), ';');
  }
  get warFreePrices(): string[] {
    return listOf(this.getInitValue('warFreeBuy'), ';');
  }
  getMiningBuy = (i: number): string | undefined => this.miningPrices[i];
  getWarFreeBuy = (i: number): string | undefined => this.warFreePrices[i];
  getMaxMiningNum = (): number => this.miningPrices.length;
  getMaxFreeNum = (): number => this.warFreePrices.length;
  getWarFreeTime = (): number => Number(this.getInitValue('warFreeTime'));
  getRewardShow = (): string => this.getInitValue('rewardShow');
}

export const MineWarConfig = new MineWarTables(CROSS_SERVER.tables);
export const LocalMineWarConfig = new MineWarTables(OWN_SERVER.tables);
