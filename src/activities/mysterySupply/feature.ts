import type { Routes } from '../../core/Feature.ts';
import { notBuilt } from '../../ui/Unbuilt.ts';

export const views = {
  MysterySupplyView: notBuilt,
};
export const routes: Routes = {
  7201: 'MysterySupplyView',
};
