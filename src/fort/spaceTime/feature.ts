import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { SpaceTimeModel } from './SpaceTimeModel.ts';
import { SpaceTimeViewModel } from './SpaceTimeViewModel.ts';

export const stores = {
  spaceTime: SpaceTimeModel,
};
export const offers = {
  spaceTime: () => SpaceTimeViewModel.getInst(),
};
export const views = {
  SpaceTimeMainView: () => import('./SpaceTimeMainView.ts'),
  SpaceTimeRewardMainView: () => import('./SpaceTimeRewardMainView.ts'),
};
export const tick = () => user.spaceTime.update();
export const atOpening = {
  55: () => user.spaceTime,
};
export const routes: Routes = {
  5701: () => services.spaceTime.jumpToView(),
};
