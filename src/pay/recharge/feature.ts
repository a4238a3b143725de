import type { Routes } from '../../core/Feature.ts';
import { RechargeTabType } from '../../core/kinds/featureKinds.ts';
import { services } from '../../core/services.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class RechargeModel extends Unbuilt {}
const rechargeViewModel = { hasAllRed: false, jumpToView: tellUnbuilt };
const monthCardViewModel = { activityId: 0 };
const membershipCardViewModel = { activityId: 0 };

export const stores = {
  rechargeModel: RechargeModel,
};
export const offers = {
  recharge: () => rechargeViewModel,
  membershipCard: () => membershipCardViewModel,
  monthCard: () => monthCardViewModel,
};
export const routes: Routes = {
  105: () => services.recharge.jumpToView(),
  107: () => services.recharge.jumpToView(RechargeTabType.MONTHCARD),
  108: () => services.recharge.jumpToView(RechargeTabType.GIFTCION),
  109: () => services.recharge.jumpToView(RechargeTabType.MEMBERSHIP_CARD),
};
