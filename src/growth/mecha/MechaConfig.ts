/*
 * Gives typed access to the mecha tables, as whole lists sorted by id or as single rows by key.
 * load needs the tables to be in place, since it counts the levels and registers the mecha lookup
 * for a range of item ids.
 */
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { onReset } from '../../engine/reset.ts';

export type MechaRow = Tables['mecha_base'];
export type TalentRow = Tables['mecha_talent'];
export type BookRow = Tables['mecha_mechabook'];

const IDS = { first: 50001, last: 50010 };

/**
 * toSorted returns a new array, so the order of the table's own rows stays untouched.
 */
const sorted = <T extends { id: number }>(rows: readonly T[]): T[] => rows.toSorted((a, b) => a.id - b.id);

/** The tables of the mechas. Factors, talents' values and numbers of slots may come as texts. */
export class MechaConfig {
  /** The highest level. */
  static upgrade_max = 0;

  static load(): void {
    // The count of rows serves as the highest level, which holds as long as levels run from 1
    // without gaps.
    MechaConfig.upgrade_max = TableReader.rows('mecha_level').length;
    ItemConfig.regLoader(IDS.first, IDS.last, MechaConfig.getMechaBaseVo);
  }

  static getInitValue = (name: keyof Tables['mecha_init']): string => TableReader.getInit('mecha_init')[name];
  static getMechaBases = (): MechaRow[] => sorted(TableReader.rows('mecha_base'));
  static getMechaBooks = (): BookRow[] => sorted(TableReader.rows('mecha_mechabook'));
  static getMechaTalents = (): TalentRow[] => sorted(TableReader.rows('mecha_talent'));
  static getMechaBaseVo = (id: number) => TableReader.row('mecha_base', id);
  static getMechaLvVo = (level: number) => TableReader.row('mecha_level', level);
  static getMechaTalentVo = (id: number) => TableReader.row('mecha_talent', id);

  /**
   * Looks for group and level together, and gives undefined for a level that the group doesn't
   * have.
   */
  static getMechaBookVo(group: number, level: number): BookRow | undefined {
    return MechaConfig.getMechaBooks().find(({ groupid, grouplevel }) => groupid === group && grouplevel === level);
  }
}

onReset(() => {
  MechaConfig.upgrade_max = 0;
});
