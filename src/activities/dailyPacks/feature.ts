import { DailyGiftPackConf } from './DailyGiftPackModel.ts';
import { DailyPreferentialConf } from './DailyPreferentialModel.ts';

export const activities = { 10001: DailyGiftPackConf, 10012: DailyPreferentialConf };
export const views = {
  DailyGiftPackView: () => import('./DailyGiftPackView.ts'),
  DailyPreferentialView: () => import('./DailyPreferentialView.ts'),
};
