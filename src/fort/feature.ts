import type { Routes } from '../core/Feature.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { notBuilt, tellUnbuilt, Unbuilt } from '../ui/Unbuilt.ts';

class FortModel extends Unbuilt {
  updateTime(_seconds: number) {}
}

const fortViewModel = { isRed: false, jumpFriendFort: tellUnbuilt };

export const stores = {
  fort: FortModel,
};
export const offers = {
  fort: () => fortViewModel,
};
export const views = {
  FortMainView: notBuilt,
};
export const atOpening = {
  15: () => user.fort,
};
export const routes: Routes = {
  1501: 'FortMainView',
  1502: (player) => services.fort.jumpFriendFort(player),
};
