/*
 * Plugs the legion war into the program: its model as a store, its view model as an offer, its
 * clock, its views and the ways to reach it. Views come through dynamic imports, so a screen's
 * module is loaded when somebody first asks for it, and the view model is looked up at the call.
 */
import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { LegionWarModel } from './LegionWarModel.ts';
import { LegionWarViewModel } from './LegionWarViewModel.ts';

export const stores = {
  legionWar: LegionWarModel,
};
export const offers = {
  legionWar: () => LegionWarViewModel.getInst(),
};
/**
 * The model is given seconds, so 500 ms arrive as 0.5.
 */
export const tick = (ms: number) => user.legionWar.update(ms / 1000);
export const views = {
  LegionWarBuildView: () => import('./map/LegionWarBuildView.ts'),
  LegionWarCheckView: () => import('./screens/LegionWarCheckView.ts'),
  LegionWarMainView: () => import('./screens/LegionWarMainView.ts'),
  LegionWarPrePareView: () => import('./screens/LegionWarPrePareView.ts'),
  LegionWarRankView: () => import('./screens/LegionWarRankView.ts'),
  LegionWarRewardMainView: () => import('./screens/LegionWarRewardMainView.ts'),
  LegionWarSceneView: () => import('./map/LegionWarSceneView.ts'),
  LegionWarScoreView: () => import('./screens/LegionWarScoreView.ts'),
  LegionWarTimeView: () => import('./screens/LegionWarTimeView.ts'),
};
export const atOpening = {
  87: () => user.legionWar,
};
export const routes: Routes = {
  5801: () => services.legionWar.jumpToView(),
};
