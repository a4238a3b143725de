import type { Routes } from '../../core/Feature.ts';
import { user } from '../../core/user.ts';
import { notBuilt, tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class ArmsModel extends Unbuilt {}
const armsViewModel = { jumpToView: tellUnbuilt };

export const stores = {
  arms: ArmsModel,
};
export const offers = {
  arms: () => armsViewModel,
};
export const views = {
  ArmsMainView: notBuilt,
};
export const atOpening = {
  7: () => user.arms,
};
export const routes: Routes = {
  701: 'ArmsMainView',
};
