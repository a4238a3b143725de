import { ConsumeRankConf } from './ConsumeRankModel.ts';
import { RechargeRankConf } from './RechargeRankModel.ts';

export const activities = { 10033: ConsumeRankConf, 10034: RechargeRankConf };
export const views = {
  ConsumeRankMainView: () => import('./ConsumeRankMainView.ts'),
  RechargeRankMainView: () => import('./RechargeRankMainView.ts'),
};
