import type { Routes } from '../../core/Feature.ts';
import { notBuilt } from '../../ui/Unbuilt.ts';

export const views = {
  GrowthTrialsView: notBuilt,
};
export const routes: Routes = {
  7101: 'GrowthTrialsView',
};
