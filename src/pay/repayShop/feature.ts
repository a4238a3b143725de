import type { Routes } from '../../core/Feature.ts';
import { openView } from '../../core/views.ts';
import { user } from '../../core/user.ts';
import { notBuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class EveryDayLimitBuyModel extends Unbuilt {}
class SingleRepayModel extends Unbuilt {}

class LuxuryFundModel extends Unbuilt {
  updateLuxuDatas() {}
}

const repayShopViewModel = { isShow: false, repayShopAllReds: false };

export const stores = {
  everyDayLimBuy: EveryDayLimitBuyModel,
  sinRepay: SingleRepayModel,
  luxuryFund: LuxuryFundModel,
};
export const offers = {
  repayShop: () => repayShopViewModel,
};
export const views = {
  RepayShopMainView: notBuilt,
};
export const atOpening = {
  40: () => user.everyDayLimBuy,
  41: () => user.sinRepay,
  49: () => user.luxuryFund,
};
export const routes: Routes = {
  3501: 'RepayShopMainView',
  3502: () => openView('RepayShopMainView', 49),
  3503: () => openView('RepayShopMainView', 40),
  3504: () => openView('RepayShopMainView', 41),
};
