import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { TableReader } from '../../core/tables/TableReader.ts';

export type ArmsRow = Tables['armament_armamentconf'];

const IDS = { first: 44001, last: 47012 };

/** The tables of the arms; each arm is an item too. */
export const ArmsConfig = {
  load: () => ItemConfig.regLoader(IDS.first, IDS.last, ArmsConfig.armsVo),
  armsVo: (id: number) => TableReader.row('armament_armamentconf', id),
  arms: (quality: number) => TableReader.rows('armament_armamentconf').filter((row) => row.quality === quality),
  getInitValue: (name: keyof Tables['armament_init']): string => TableReader.getInit('armament_init')[name],
};
