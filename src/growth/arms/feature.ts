/*
 * Registers the arms feature under the name arms: its store, view model, tables, windows, route
 * and entrance. The windows are imported dynamically, so their code is loaded when first asked
 * for.
 */
import type { Entrances, Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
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
/**
 * The 7 here, in the route and in the entrance is the system number that ArmsViewModel checks
 * before opening.
 */
export const atOpening = { 7: () => user.arms };
export const readTables = { arms: () => ArmsConfig.load() };
export const routes: Routes = { 701: ['ArmsMainView', 7] };
export const entrances: Entrances = {
  7: { icon: 'yc_img_jb_png', clickCallBack: () => services.arms.jumpToView(), getModel: () => user.arms },
};
