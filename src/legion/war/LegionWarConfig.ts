import { isWithin } from '../../core/tables/ranges.ts';
import { TableReader } from '../../core/tables/TableReader.ts';

/** The tables of the war; its settings are read by `LegionWarViewModel`. */
export const LegionWarConfig = {
  getLegionWarRanks: () => TableReader.rows('legwar_rank'),
  getLegionWarEnemys: () => TableReader.rows('legwar_enemy'),
  getLegionWarEnemyVo: (id: number) => TableReader.row('legwar_enemy', id),
  /** In the order in which they are taken. */
  getLegionWarBuilds: () => TableReader.rows('legwar_build'),
  getLegionWarBuildVo: (id: number) => TableReader.row('legwar_build', id),
  getLegionWarEventVo: (id: number) => TableReader.row('legwar_randomevent', id),

  getLegionWarRanksReward: (rank: number) => LegionWarConfig.getLegionWarRanks().find((row) => isWithin(rank, row.rank)),
};
