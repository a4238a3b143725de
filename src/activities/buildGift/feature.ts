/*
 * Exports what the game needs to reach activity 10032: its config, service, window and routes.
 * Service and window are given as functions, so neither is created or loaded before somebody calls
 * for it.
 */
import type { Routes } from '../../core/Feature.ts';
import { BuildGiftTab } from '../../core/kinds/featureKinds.ts';
import { services } from '../../core/services.ts';
import { BuildGiftConf } from './BuildGiftModel.ts';
import { BuildGiftViewModel } from './BuildGiftViewModel.ts';

export const activities = { 10032: BuildGiftConf };
export const offers = {
  buildGift: () => BuildGiftViewModel.getInst(),
};
export const views = {
  BuildGiftMainView: () => import('./BuildGiftMainView.ts'),
};
export const routes: Routes = {
  6401: () => services.buildGift.openView(BuildGiftTab.PRAY),
  6402: () => services.buildGift.openView(BuildGiftTab.PACK),
};
