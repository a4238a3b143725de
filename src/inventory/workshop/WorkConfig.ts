/*
 * Finds what melting a thing brings: meltItem picks the lookup that belongs to the kind of thing,
 * and that lookup reads the row of the id in its own table.
 */
import { TableReader } from '../../core/tables/TableReader.ts';
import { WorkType } from './WorkConst.ts';

/**
 * A missing table or row gives undefined, not an error.
 */
const reader = (table: Exclude<keyof Tables & `melt_${string}`, 'melt_init'>) => (id: number): string | undefined => TableReader.getConfig()[table]?.get(id)?.meltitem;

/** What melting one of something brings, as "1521:2;1522:1"; what has no row can't be melted. */
export class WorkConfig {
  static readonly getInitEquipValue = reader('melt_equip');
  static readonly getInitHeroValue = reader('melt_hero');
  static readonly getInitDeployValue = reader('melt_command');
  static readonly getInitHeroArmsValue = reader('melt_arms');

  static getInitValue(key: 'maxEquip' | 'minHstar'): number {
    return Number(TableReader.getInit('melt_init')[key]);
  }

  static meltItem(type: number, id: number): string | undefined {
    // READERS stands below the class because it copies the class's static lookups, which must
    // exist by then; this line runs only when called.
    return READERS[type](id);
  }
}

const READERS: Readonly<Record<number, (id: number) => string | undefined>> = {
  [WorkType.WORK_EQUIP]: WorkConfig.getInitEquipValue,
  [WorkType.WORK_HERO]: WorkConfig.getInitHeroValue,
  [WorkType.WORK_DEPLOY]: WorkConfig.getInitDeployValue,
  [WorkType.WORK_HEROARMS]: WorkConfig.getInitHeroArmsValue,
};
