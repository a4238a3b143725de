/*
 * Registers the jigsaw activity with the program: its configuration under id 10040, its view model
 * as a service, its views and one route to a page. The views are dynamic imports, so registering
 * them does not load their code.
 */
import type { Routes } from '../../core/Feature.ts';
import { JigsawSlot } from '../../core/kinds/featureKinds.ts';
import { services } from '../../core/services.ts';
import { JigsawConf } from './JigsawModel.ts';
import { JigsawViewModel } from './JigsawViewModel.ts';

export const activities = { 10040: JigsawConf };
export const offers = {
  jigsaw: () => JigsawViewModel.getInst(),
};
export const views = {
  JigsawGetAwardView: () => import('./JigsawGetAwardView.ts'),
  JigsawMainView: () => import('./JigsawMainView.ts'),
  JigsawRewardView: () => import('./JigsawRewardView.ts'),
};
export const routes: Routes = {
  6201: () => services.jigsaw.openView(JigsawSlot.JIGSAW4),
};
