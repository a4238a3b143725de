/*
 * Registers the event with the game: its activity, its view model as a service, its views, whose
 * code is loaded on demand, and two routes into its pages.
 */
import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { PirateTreasuresConfig } from './PirateTreasuresModel.ts';
import { PirateTreasureTab, PirateTreasureViewModel } from './PirateTreasureViewModel.ts';

export const activities = { 10037: PirateTreasuresConfig };
export const offers = {
  pirateTreasure: () => PirateTreasureViewModel.getInst(),
};
export const views = {
  PirateTreasureFinalView: () => import('./PirateTreasureFinalView.ts'),
  PirateTreasureLookView: () => import('./PirateTreasureLookView.ts'),
  PirateTreasureMainView: () => import('./PirateTreasureMainView.ts'),
  PirateTreasurePrePopView: () => import('./PirateTreasurePrePopView.ts'),
};
/**
 * Both go through the view model, which opens nothing while the event can't be entered.
 */
export const routes: Routes = {
  6101: () => services.pirateTreasure.openPirateTreasureView(PirateTreasureTab.PACK),
  6102: () => services.pirateTreasure.openPirateTreasureView(PirateTreasureTab.TREASURE),
};
