import { BuildPlanConf } from './BuildPlanModel.ts';

export const activities = { 10027: BuildPlanConf };
export const views = {
  BuildPlanMainView: () => import('./BuildPlanMainView.ts'),
};
