import type { Routes } from '../../core/Feature.ts';
import { user } from '../../core/user.ts';
import { ArmsConfig } from './ArmsConfig.ts';
import { ArmsModel } from './ArmsModel.ts';
import { ArmsViewModel } from './ArmsViewModel.ts';

export const stores = { arms: ArmsModel };
export const offers = { arms: () => ArmsViewModel.getInst() };
export const views = {
  ArmsMainView: () => import('./ArmsMainView.ts'),
  ArmsResetView: () => import('./ArmsResetView.ts'),
  ArmsShowView: () => import('./ArmsShowView.ts'),
  ArmsStarView: () => import('./ArmsStarView.ts'),
};
export const atOpening = { 7: () => user.arms };
export const readTables = { arms: () => ArmsConfig.load() };
export const routes: Routes = { 701: ['ArmsMainView', 7] };
