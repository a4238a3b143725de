import type { Routes } from '../core/Feature.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { notBuilt, Unbuilt } from '../ui/Unbuilt.ts';
import { FortViewModel } from './FortViewModel.ts';

class FortModel extends Unbuilt {
  updateTime(_seconds: number) {}
}

export const stores = {
  fort: FortModel,
};
export const offers = {
  fort: () => FortViewModel.getInst(),
};
export const tick = (ms: number) => user.fort.updateTime(ms / 1000);
export const views = {
  FortBuyView: () => import('./FortBuyView.ts'),
  FortMainView: notBuilt,
  FortPrayResultPopView: () => import('./FortPrayResultPopView.ts'),
};
export const atOpening = {
  15: () => user.fort,
};
export const routes: Routes = {
  1501: 'FortMainView',
  1502: (player) => services.fort.jumpFriendFort(player),
};
