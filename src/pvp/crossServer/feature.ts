import type { Routes } from '../../core/Feature.ts';
import { notBuilt } from '../../ui/Unbuilt.ts';

const crossServerUtils = { getEntranceAllRed: () => false };

export const offers = {
  crossServer: () => crossServerUtils,
};
export const views = {
  CrossServerHallView: notBuilt,
};
export const routes: Routes = {
  3703: 'CrossServerHallView',
};
