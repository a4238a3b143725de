/*
 * Looks up a gift's row in the mission_onlinegift table by id.
 */
import { TableReader } from '../../core/tables/TableReader.ts';

export const OnlineGiftConfig = {
  getConfigById: (id: number) => TableReader.row('mission_onlinegift', id),
};
