import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { onReset } from '../../engine/reset.ts';

/** Cells may hold their numbers as texts. */
type Row = Record<string, any>;

const IDS = { first: 50001, last: 50010 };

const table = (name: keyof Tables) => TableReader.getConfig()[name] as Map<number, Row> | undefined;
const rowsOf = (name: keyof Tables): Row[] => [...(table(name)?.values() ?? [])].toSorted((a, b) => a.id - b.id);

/** The tables of the mechas. */
export class MechaConfig {
  /** The highest level. */
  static upgrade_max = 0;

  static load(): void {
    MechaConfig.upgrade_max = table('mecha_level')?.size ?? 0;
    ItemConfig.regLoader(IDS.first, IDS.last, MechaConfig.getMechaBaseVo);
  }

  static getInitValue = (name: keyof Tables['mecha_init']): string => TableReader.getInit('mecha_init')[name];
  static getMechaBases = () => rowsOf('mecha_base');
  static getMechaBooks = () => rowsOf('mecha_mechabook');
  static getMechaTalents = () => rowsOf('mecha_talent');
  static getMechaBaseVo = (id: number) => table('mecha_base')?.get(Number(id));
  static getMechaLvVo = (level: number) => table('mecha_level')?.get(Number(level));
  static getMechaTalentVo = (id: number) => table('mecha_talent')?.get(Number(id));

  static getMechaBookVo(group: number, level: number): Row | undefined {
    return MechaConfig.getMechaBooks().find(({ groupid, grouplevel }) => groupid === group && grouplevel === level);
  }
}

onReset(() => {
  MechaConfig.upgrade_max = 0;
});
