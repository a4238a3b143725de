import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';
import { BraveTrialsModel } from './BraveTrialsModel.ts';
import { BraveTrialsViewModel } from './BraveTrialsViewModel.ts';

export const offers = {
  braveTrials: () => BraveTrialsModel.getInstance(),
  braveTrialsView: () => BraveTrialsViewModel.getInstance(),
};
export const atLogin = () => [services.braveTrials];
export const tick = (ms: number) => services.braveTrials.update(ms / 1000);
export const views = {
  BraveProfitPreViewPopView: () => import('./BraveProfitPreViewPopView.ts'),
  BraveRewardOverviewView: () => import('./BraveRewardOverviewView.ts'),
  BraveTrialsFatigueView: () => import('./BraveTrialsFatigueView.ts'),
  BraveTrialsFightPopView: () => import('./BraveTrialsFightPopView.ts'),
  BraveTrialsLevelMainPopView: () => import('./BraveTrialsLevelMainPopView.ts'),
  BraveTrialsMainView: () => import('./BraveTrialsMainView.ts'),
  BraveTrialsProfitPopView: () => import('./BraveTrialsProfitPopView.ts'),
};
export const readTables = { trials: () => BraveTrialsConfig.load() };
export const routes: Routes = { 5401: 'BraveTrialsMainView' };
