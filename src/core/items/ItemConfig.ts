import { onReset } from '../../engine/reset.ts';
import { TableParse } from '../tables/TableParse.ts';
import { TableReader } from '../tables/TableReader.ts';
import type { ItemRow } from './Item.ts';

type Loader = (id: number) => any;

interface Range {
  start: number;
  end: number;
  load: Loader;
}

const RESOURCES = { start: 1, end: 100 };
const CACHED = 50;

const row = (table: keyof Tables, id: number): any => TableReader.getConfig()[table]?.get(id);

/** Finds the row of any item: resources, props, heroes, equipment and all else share one range of ids. */
export class ItemConfig {
  static readonly configLoader: Range[] = [];
  /** The last rows that were looked up, misses among them; the least recent is first. */
  static readonly _cache = new Map<number, ItemRow | undefined>();
  /** Places that no link leads to while nothing can be bought. */
  static hideJump: number[] = [];

  static load(): void {
    const { shield } = TableReader.getInit('recharge_init');
    ItemConfig.hideJump = shield ? (TableParse[';'](shield) ?? []) : [];
    ItemConfig.regLoader(RESOURCES.start, RESOURCES.end, ItemConfig.getResData);
  }

  /** Items of these ids have their rows elsewhere. */
  static regLoader(start: number, end: number, load: Loader): void {
    ItemConfig.configLoader.push({ start, end, load });
  }

  static getData<T = ItemRow>(itemId: number | string): T | undefined {
    const id = Number(itemId);
    const range = ItemConfig.matchLoader(id);
    const found = range ? range.load(id) : ItemConfig.#getCached(id);
    if (!found) console.error('ItemConfig Error: No such item', itemId);
    return found;
  }

  static getResData(id: number): ItemRow | undefined {
    return row('item_resource', id);
  }

  static matchLoader(id: number): Range | undefined {
    return ItemConfig.configLoader.find(({ start, end }) => start <= id && id <= end);
  }

  /** What comes first in lists: by sequence, else by quality, else by id, the highest first. */
  static sortItem(a: Partial<ItemRow>, b: Partial<ItemRow>): number {
    if (a.sequence && b.sequence && a.sequence !== b.sequence) return b.sequence - a.sequence;
    if (a.quality && b.quality && a.quality !== b.quality) return b.quality - a.quality;
    return (b.id ?? 0) - (a.id ?? 0);
  }

  /** Makes a function that sorts a list in place by the items of its elements. */
  static sortWrapper<T>(itemOf: (element: T) => Partial<ItemRow>): (list: T[]) => T[] {
    return (list) => list.sort((a, b) => ItemConfig.sortItem(itemOf(a), itemOf(b)));
  }

  static getInitValue(key: keyof Tables['item_init']): string {
    return TableReader.getInit('item_init')[key];
  }

  static getFragmentName(): string {
    return ItemConfig.getInitValue('fragmentName');
  }

  static getPropName(): string {
    return ItemConfig.getInitValue('propName');
  }

  static getReddotOpen(): string {
    return ItemConfig.getInitValue('reddotopen');
  }

  static #getCached(id: number): ItemRow | undefined {
    const cache = ItemConfig._cache;
    const found = cache.has(id) ? cache.get(id) : (row('item_base', id) ?? row('hero_base', id));
    cache.delete(id);
    cache.set(id, found);
    if (cache.size > CACHED) cache.delete(cache.keys().next().value!);
    return found;
  }
}

onReset(() => {
  ItemConfig.configLoader.length = 0;
  ItemConfig._cache.clear();
  ItemConfig.hideJump = [];
});
