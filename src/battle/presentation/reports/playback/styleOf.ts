import { TableReader } from '../../../../core/tables/TableReader.ts';
import type { FightReport, FightStyle } from '../FightReport.ts';

/** The kind of a report's battle. */
export function styleOf({ s }: FightReport): Partial<FightStyle> {
  return TableReader.row('fight_style', s) ?? {};
}
