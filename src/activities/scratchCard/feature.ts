import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { ScratchCardConf } from './ScratchCardModel.ts';
import { CardTab, ScratchCardViewModel } from './ScratchCardViewModel.ts';

export const activities = { 10035: ScratchCardConf };
export const offers = {
  scratchCard: () => ScratchCardViewModel.getInst(),
};
export const views = {
  ScratchCardGetView: () => import('./ScratchCardGetView.ts'),
  ScratchCardMainView: () => import('./ScratchCardMainView.ts'),
  ScratchCardRewardView: () => import('./ScratchCardRewardView.ts'),
  ScratchCardSelectView: () => import('./ScratchCardSelectView.ts'),
};
export const routes: Routes = {
  6001: () => services.scratchCard.openScratchCardView(CardTab.packs),
};
