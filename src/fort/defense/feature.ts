import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { DefenseModel } from './DefenseModel.ts';
import { DefenseViewModel } from './DefenseViewModel.ts';

export const stores = {
  defense: DefenseModel,
};
export const offers = {
  defense: () => DefenseViewModel.getInst(),
};
export const views = {
  DefenseMainView: () => import('./DefenseMainView.ts'),
  DefenseSkillPopView: () => import('./DefenseSkillPopView.ts'),
  DefenseRankMainPopView: () => import('./DefenseRankMainPopView.ts'),
  DefenseRecordMainPopView: () => import('./DefenseRecordMainPopView.ts'),
};
export const atLogin = () => [user.defense];
export const tick = (ms: number) => user.defense.updateTime(ms / 1000);
export const routes: Routes = {
  4801: () => services.defense.jumpToView(),
};
