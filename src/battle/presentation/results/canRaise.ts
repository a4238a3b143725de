import { areAllHere } from '../../../core/arrival.ts';
import { brought } from '../../../core/features.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';

/** Whether the player can make the army stronger at a place now. */
export function canRaise(place: number): boolean {
  if (!areAllHere()) return false;
  const system = TableReader.row('open_linksystem', place)?.system_id;
  return brought.raises[place]?.() ?? (system !== undefined && brought.entrances[system]?.getModel().getReddot()) ?? false;
}
