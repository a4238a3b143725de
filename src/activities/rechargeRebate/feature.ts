import { RechargeRebateConf } from './RechargeRebateModel.ts';

export const activities = { 10028: RechargeRebateConf };
export const views = { RechargeRebateView: () => import('./RechargeRebateView.ts') };
