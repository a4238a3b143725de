import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { openView } from '../../core/views.ts';
import { FirstChargeConf } from './FirstChargeModel.ts';
import { FirstChargeViewModel } from './FirstChargeViewModel.ts';

export const offers = { firstCharge: () => FirstChargeViewModel.getInst() };
export const views = { FirstChargeView: () => import('./FirstChargeView.ts') };
/** Nothing opens once the offer is over: a battle watched from it may have outlasted it. */
export const routes: Routes = { 20024: () => services.firstCharge.isExist() && openView('FirstChargeView') };
export const activities = { 10002: FirstChargeConf };
