import type { Routes } from '../../core/Feature.ts';
import { PromoteConf } from './PromoteModel.ts';
import { PromoteViewModel } from './PromoteViewModel.ts';

export const activities = { 10064: PromoteConf };
export const offers = {
  promotion: () => PromoteViewModel.getInst(),
};
export const views = {
  PromoteDrawBuyView: () => import('./PromoteDrawBuyView.ts'),
  PromoteDrawRankView: () => import('./PromoteDrawRankView.ts'),
  PromoteDrawRewardView: () => import('./PromoteDrawRewardView.ts'),
  PromoteDrawSelectView: () => import('./PromoteDrawSelectView.ts'),
  PromoteDrawView: () => import('./PromoteDrawView.ts'),
  PromoteMainView: () => import('./PromoteMainView.ts'),
  PromoteRechargeView: () => import('./PromoteRechargeView.ts'),
  PromoteSignView: () => import('./PromoteSignView.ts'),
  PromoteSingleView: () => import('./PromoteSingleView.ts'),
};
export const routes: Routes = {
  8001: 'PromoteSignView',
  8002: 'PromoteRechargeView',
  8003: 'PromoteSingleView',
  8004: 'PromoteDrawView',
};
