import { TableReader } from '../../core/tables/TableReader.ts';

const table = (name: string) => TableReader.getConfig()[name];

export const BuildPlanConfig = {
  getTaskBaseVo: (id: number) => table('buildplan_task')?.get(id),
  getRewards: () => [...(table('buildplan_reward')?.values() ?? [])],
  getRewardVo: (id: number) => table('buildplan_reward')?.get(id),
};
