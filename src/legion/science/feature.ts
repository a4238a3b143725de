/*
 * Ties the research into the game: its store, its view model, its screens and the route that leads
 * to them. The screens are given as functions with an import inside, so their code is loaded on
 * demand. tick passes the milliseconds on to the view model, which moves the countdown.
 */
import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { LegionScienceModel } from './LegionScienceModel.ts';
import { LegionScienceViewModel } from './LegionScienceViewModel.ts';

export const stores = {
  legionScience: LegionScienceModel,
};
export const offers = {
  legionScience: () => LegionScienceViewModel.getInst(),
};
export const atLogin = () => [user.legionScience];
export const tick = (ms: number) => services.legionScience.updateRemaTime(ms);
export const views = {
  LegionScienceDetailView: () => import('./LegionScienceDetailView.ts'),
  LegionScienceHelpView: () => import('./LegionScienceHelpView.ts'),
  LegionScienceLvPreView: () => import('./LegionScienceLvPreView.ts'),
  LegionScienceSpeedView: () => import('./LegionScienceSpeedView.ts'),
  LegionScienceView: () => import('./LegionScienceView.ts'),
};
export const routes: Routes = {
  1704: () => services.legionScience.jumpToView(),
};
