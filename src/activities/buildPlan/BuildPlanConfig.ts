import { TableReader } from '../../core/tables/TableReader.ts';

/** Tasks and point rewards of the build plan. */
export const BuildPlanConfig = {
  getTaskBaseVo: (id: number) => TableReader.row('buildplan_task', id),
  getRewards: () => TableReader.rows('buildplan_reward'),
  getRewardVo: (id: number) => TableReader.row('buildplan_reward', id),
};
