import type { Routes } from '../../core/Feature.ts';
import { notBuilt } from '../../ui/Unbuilt.ts';

export const views = {
  FirstChargeView: notBuilt,
};
export const routes: Routes = {
  20024: 'FirstChargeView',
};
