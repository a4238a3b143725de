import type { Routes } from '../../core/Feature.ts';
import { RechargeTabType } from '../../core/kinds/featureKinds.ts';
import { services } from '../../core/services.ts';
import { RechargeConfig } from './RechargeConfig.ts';
import { RechargeModel } from './RechargeModel.ts';
import { RechargeViewModel } from './RechargeViewModel.ts';

const monthCardViewModel = { activityId: 0 };
const membershipCardViewModel = { activityId: 0 };

export const stores = {
  rechargeModel: RechargeModel,
};
export const offers = {
  recharge: () => RechargeViewModel.getInst(),
  rechargeConfig: () => RechargeConfig,
  membershipCard: () => membershipCardViewModel,
  monthCard: () => monthCardViewModel,
};
export const routes: Routes = {
  105: () => services.recharge.jumpToView(),
  107: () => services.recharge.jumpToView(RechargeTabType.MONTHCARD),
  108: () => services.recharge.jumpToView(RechargeTabType.GIFTCION),
  109: () => services.recharge.jumpToView(RechargeTabType.MEMBERSHIP_CARD),
};
