import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { GunFightModel } from './GunFightModel.ts';
import { GunFightViewModel } from './GunFightViewModel.ts';

export const stores = {
  gunFight: GunFightModel,
};
export const offers = {
  gunFight: () => GunFightViewModel.getInst(),
};
export const tick = (ms: number) => user.gunFight.update(ms);
export const views = {
  GunFightChatView: () => import('./screens/GunFightChatView.ts'),
  GunFightMainView: () => import('./screens/GunFightMainView.ts'),
  GunFightReportView: () => import('./screens/GunFightReportView.ts'),
  GunFightResultView: () => import('./screens/GunFightResultView.ts'),
  GunFightRewardMainView: () => import('./screens/GunFightRewardMainView.ts'),
  GunFightSceneView: () => import('./map/GunFightSceneView.ts'),
};
export const atOpening = {
  95: () => user.gunFight,
};
export const routes: Routes = {
  5901: () => services.gunFight.openMainView(),
};
