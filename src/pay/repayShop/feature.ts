import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { EveryDayLimitBuyModel } from './daily/EveryDayLimitBuyModel.ts';
import { EveryDayLimitBuyViewModel } from './daily/EveryDayLimitBuyViewModel.ts';
import { LuxuryFundModel } from './luxury/LuxuryFundModel.ts';
import { RepayShopViewModel } from './RepayShopViewModel.ts';
import { SingleRepayModel } from './single/SingleRepayModel.ts';

export const stores = {
  everyDayLimBuy: EveryDayLimitBuyModel,
  sinRepay: SingleRepayModel,
  luxuryFund: LuxuryFundModel,
};
export const offers = {
  repayShop: () => RepayShopViewModel.getInst(),
  everyDayLimBuy: () => EveryDayLimitBuyViewModel.getInst(),
};
export const views = {
  RepayShopMainView: () => import('./RepayShopMainView.ts'),
  EveryDayLimitBuyView: () => import('./daily/EveryDayLimitBuyView.ts'),
  SingleRepayView: () => import('./single/SingleRepayView.ts'),
  LuxuryFundView: () => import('./luxury/LuxuryFundView.ts'),
  LuxuryCondTipView: () => import('./luxury/LuxuryCondTipView.ts'),
};
export const atOpening = {
  40: () => user.everyDayLimBuy,
  41: () => user.sinRepay,
  49: () => user.luxuryFund,
};
export const routes: Routes = {
  3501: () => services.repayShop.openShop(),
  3502: () => services.repayShop.openShop(49),
  3503: () => services.repayShop.openShop(40),
  3504: () => services.repayShop.openShop(41),
};
