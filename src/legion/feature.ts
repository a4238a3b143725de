import type { Routes } from '../core/Feature.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { notBuilt } from '../ui/Unbuilt.ts';
import { LegionModel } from './LegionModel.ts';
import { LegionViewModel } from './LegionViewModel.ts';

export const stores = {
  legion: LegionModel,
};
export const offers = {
  legion: () => LegionViewModel.getInst(),
};
export const views = {
  LegionActivityView: notBuilt,
  LegionCreateView: notBuilt,
  LegionJoinView: notBuilt,
  LegionMainView: notBuilt,
  LegionRenamePopView: notBuilt,
  LegionSysNoticePopView: notBuilt,
};
/** Pushes tell of all changes, but not of those while the line was down. */
export const atLogin = () => (user.legion.isLoaded ? [user.legion] : []);
export const atOpening = {
  17: () => user.legion,
};
export const routes: Routes = {
  1701: () => services.legion.openLegionMainView(),
  1703: () => services.legion.jumpLegionActivityViewFirst(),
  20016: 'LegionJoinView',
};
