import type { Routes } from '../../core/Feature.ts';
import { user } from '../../core/user.ts';
import { notBuilt, tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class WorkModel extends Unbuilt {}
const workViewModel = { isShowRed: false, jumpToView: tellUnbuilt };

export const stores = {
  work: WorkModel,
};
export const offers = {
  work: () => workViewModel,
};
export const views = {
  WorkMainView: notBuilt,
};
export const atOpening = {
  26: () => user.work,
};
export const routes: Routes = {
  2601: 'WorkMainView',
};
