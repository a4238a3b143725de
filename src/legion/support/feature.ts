/*
 * Registers the support: its model as user.legionSupport, its view model as
 * services.legionSupport, a view whose code is imported when it is first asked for, and route
 * 1702, which leads to the window.
 */
import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { LegionSupportModel } from './LegionSupportModel.ts';
import { LegionSupportViewModel } from './LegionSupportViewModel.ts';

export const stores = {
  legionSupport: LegionSupportModel,
};
export const offers = {
  legionSupport: () => LegionSupportViewModel.getInst(),
};
export const atLogin = () => [user.legionSupport];
export const views = {
  LegionSupportView: () => import('./LegionSupportView.ts'),
};
export const routes: Routes = {
  1702: () => services.legionSupport.jumpLegionSupportViewFirst(),
};
