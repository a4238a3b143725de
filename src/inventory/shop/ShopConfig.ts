import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { TableParse } from '../../core/tables/TableParse.ts';
import { TableReader } from '../../core/tables/TableReader.ts';

export type Shop = Tables['shop_shop'];
export type ShopPage = Tables['shop_page'];
/** An item and a count: what is bought, or what it costs. */
export type Pair = readonly [id: number, count: number];

/** A row of a page's own table. */
export interface Good {
  index: number;
  item: string;
  price: string;
  sequence: number;
  limittype: number;
  limitnum: number;
  batchnum: number;
  discount: number;
  condition?: string;
  showcond?: string;
  unlocklv?: number;
  reflashsign?: number;
  drageon?: string;
}

export const pairsOf = (text: string | undefined): Pair[] => (text ? TableParse[';:'](text) as unknown as Pair[] : []);

/** Shops, their pages, and what each page sells. */
export class ShopConfig {
  static entranceList: Shop[] = [];
  static pageList: ShopPage[] = [];
  static resetCost: Pair[] = [];
  static refreshCost: Pair[] = [];

  static load(): void {
    const { resetCost, refreshCost } = TableReader.getInit('shop_init');
    ShopConfig.entranceList = TableReader.rows('shop_shop')
      .filter(({ hide }) => hide === 0)
      .toSorted((a, b) => a.sequence - b.sequence);
    ShopConfig.pageList = TableReader.rows('shop_page');
    ShopConfig.resetCost = pairsOf(resetCost);
    ShopConfig.refreshCost = pairsOf(refreshCost);
  }

  static getEntranceList(): Shop[] {
    return ShopConfig.entranceList.filter(({ opensystemid }) => checkSystemOpenCondition(opensystemid, false));
  }

  static ofSystemId(system: number): Shop | undefined {
    return ShopConfig.entranceList.find(({ opensystemid }) => opensystemid === system);
  }

  static getPage(page: number): ShopPage | undefined {
    return TableReader.row('shop_page', page);
  }

  static getShopDatas(shop: number): Shop | undefined {
    return TableReader.row('shop_shop', shop);
  }

  static getPageSection(name: string): Good[] {
    return [...((TableReader.getConfig()[`shop_${name.trim()}` as keyof Tables]?.values() ?? []) as Iterable<Good>)];
  }

  static getSysId(shop: number): number | undefined {
    const row = ShopConfig.getShopDatas(shop);
    if (!row) console.error('No such shop id', shop);
    return row?.opensystemid;
  }

  /** The good at a place of the page's table. */
  static getShopItem(page: number, position: number): Good | undefined {
    return ShopConfig.getGoods(page)[position];
  }

  static getShopItemById(page: number, item: number): Good | undefined {
    return ShopConfig.getGoods(page).find((good) => pairsOf(good.item)[0]?.[0] === item);
  }

  static isRefreshStyle(page: ShopPage | undefined): boolean {
    return (page?.reset ?? 0) > 0;
  }

  static getGoods(page: number): Good[] {
    return ShopConfig.getPageSection(ShopConfig.getPage(page)?.page ?? '');
  }
}
