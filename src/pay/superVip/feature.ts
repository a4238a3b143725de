import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { SUPER_VIP, SuperVipManager } from './SuperVipManager.ts';
import { SuperVipModel } from './SuperVipModel.ts';
import { SuperVipViewModel } from './SuperVipViewModel.ts';

export const stores = { superVip: SuperVipModel };
export const offers = {
  superVip: () => SuperVipManager.getInst(),
  superVipView: () => SuperVipViewModel.getInst(),
};
export const views = {
  SuperVipCodeView: () => import('./SuperVipCodeView.ts'),
  SuperVipMainView: () => import('./SuperVipMainView.ts'),
  SuperVipView: () => import('./SuperVipView.ts'),
};
export const atOpening = { 100: () => user.superVip };
export const routes: Routes = { 20028: () => services.superVip.openView(SUPER_VIP) };
