import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { RichStarConf } from './RichStarModel.ts';
import { RichStarViewModel } from './RichStarViewModel.ts';

export const activities = { 10047: RichStarConf };
export const offers = {
  richStar: () => RichStarViewModel.getInst(),
};
export const views = {
  RichStarExchangeView: () => import('./RichStarExchangeView.ts'),
  RichStarMainView: () => import('./RichStarMainView.ts'),
  RichStarRewardMainView: () => import('./RichStarRewardMainView.ts'),
  RichStarRewardView: () => import('./RichStarRewardView.ts'),
  RichStarSelectView: () => import('./RichStarSelectView.ts'),
  RichStarShowView: () => import('./RichStarShowView.ts'),
};
export const routes: Routes = {
  6701: () => services.richStar.openRichStarView(),
};
