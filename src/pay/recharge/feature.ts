import type { Routes } from '../../core/Feature.ts';
import { RechargeTabType } from '../../core/kinds/featureKinds.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { RechargeConfig } from './RechargeConfig.ts';
import { RechargeModel } from './RechargeModel.ts';
import { RechargeViewModel } from './RechargeViewModel.ts';

export const stores = {
  rechargeModel: RechargeModel,
};
export const offers = {
  recharge: () => RechargeViewModel.getInst(),
  rechargeConfig: () => RechargeConfig,
};
export const atLogin = () => [user.rechargeModel];
export const views = {
  GiftCoinView: () => import('./GiftCoinView.ts'),
  RechargeMainView: () => import('./RechargeMainView.ts'),
  RechargeView: () => import('./RechargeView.ts'),
};
export const routes: Routes = {
  105: () => services.recharge.jumpToView(),
  107: () => services.recharge.jumpToView(RechargeTabType.MONTHCARD),
  108: () => services.recharge.jumpToView(RechargeTabType.GIFTCION),
  109: () => services.recharge.jumpToView(RechargeTabType.MEMBERSHIP_CARD),
};
