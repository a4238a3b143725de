import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { openView, type ViewName } from '../../core/views.ts';
import { PromoteConf } from './PromoteModel.ts';
import { PromoteViewModel } from './PromoteViewModel.ts';

const NOT_OPEN = 45;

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
/** A page has nothing to show before the promotion begins, and after its end. */
const page = (name: ViewName) => () => (services.promotion.isExist() ? openView(name) : services.tips.show(NOT_OPEN));
export const routes: Routes = {
  8001: page('PromoteSignView'),
  8002: page('PromoteRechargeView'),
  8003: page('PromoteSingleView'),
  8004: page('PromoteDrawView'),
};
