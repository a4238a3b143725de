/*
 * Turns a row of "drop_base" into a list of items with amounts. Each filled slot names either an
 * item or a group, and groups are replaced by their members from a map built once in the
 * constructor. The tables must therefore be set before the first instance is made.
 */
import { singleton } from '../../framework/singleton.ts';
import { TableReader } from '../tables/TableReader.ts';
import { mergeAward } from './awards.ts';
import type { ItemCount } from './Item.ts';

interface GroupRow {
  id: number;
  gid: number;
  num: number | string;
}

const SLOTS = 12;

/** What can drop: up to twelve items or groups of items a definition. */
export class DropConfig {
  static readonly keep = true;
  /**
   * Rows by `gid`, in the order of the table.
   */
  readonly dropGroupMap = new Map<number, GroupRow[]>();

  constructor() {
    for (const row of (TableReader.getConfig().drop_group?.values() ?? []) as Iterable<GroupRow>) {
      if (!row.id) continue;
      const group = this.dropGroupMap.get(row.gid);
      if (group) group.push(row);
      else this.dropGroupMap.set(row.gid, [row]);
    }
  }

  static getInstance(): DropConfig {
    return singleton(DropConfig);
  }

  /** One entry an item. */
  getDropItems(id: number | string): ItemCount[] {
    const row = TableReader.row('drop_base', Number.parseInt(String(id), 10));
    // An unknown id gives an empty list.
    return row ? mergeAward(this.parseDropBase(row)) : [];
  }

  parseDropBase(row: Record<string, any>): ItemCount[] {
    const items: ItemCount[] = [];
    for (let slot = 1; slot <= SLOTS; slot++) {
      const id = Number(row[`id${slot}`] || 0);
      // An empty slot is skipped, not taken as the end.
      if (!id) continue;
      // For a group the slot's own `num` is ignored: the members bring their amounts.
      if (Number(row[`isg${slot}`] || 0)) items.push(...this.getDropGroupItems(id));
      else items.push({ id, c: row[`num${slot}`] || 0 });
    }
    return items;
  }

  getDropGroupItems(group: number): ItemCount[] {
    return (this.dropGroupMap.get(group) ?? []).map(({ id, num }) => ({ id, c: String(num) }));
  }
}
