import type { Routes } from '../../core/Feature.ts';
import { GrowthTrialsConf } from './GrowthTrialsModel.ts';

export const activities = { 10062: GrowthTrialsConf };
export const views = {
  GrowthTrialsView: () => import('./GrowthTrialsView.ts'),
};
export const routes: Routes = {
  7101: 'GrowthTrialsView',
};
