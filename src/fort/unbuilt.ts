/*
 * Registers models with empty update methods and simple view models for the fort, defense and
 * space-time features, which gives their callers something to call. Jumps end in tellUnbuilt, and
 * the main view is notBuilt.
 */
import type { Routes } from '../core/Feature.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { notBuilt, tellUnbuilt, Unbuilt } from '../ui/Unbuilt.ts';

class Ticking extends Unbuilt {
  updateTime(_seconds: number) {}
}
class FortModel extends Ticking {}
class DefenseModel extends Ticking {}
class SpaceTimeModel extends Unbuilt {
  update() {}
}

const fortViewModel = { isRed: false, jumpFriendFort: tellUnbuilt };
const defenseViewModel = { jumpToView: tellUnbuilt };
const spaceTimeViewModel = { getSpaceTimeBattleHp: (_hp: number, _total: number) => '', jumpToView: tellUnbuilt };

export const stores = {
  fort: FortModel,
  defense: DefenseModel,
  spaceTime: SpaceTimeModel,
};
/**
 * The view models are made once above, so repeated calls return the same object.
 */
export const offers = {
  defense: () => defenseViewModel,
  fort: () => fortViewModel,
  spaceTime: () => spaceTimeViewModel,
};
export const views = {
  FortMainView: notBuilt,
};
export const atOpening = {
  15: () => user.fort,
  55: () => user.spaceTime,
};
export const routes: Routes = {
  1501: 'FortMainView',
  // Services are looked up when the route is taken, not while the module loads.
  1502: (player) => services.fort.jumpFriendFort(player),
  4801: () => services.defense.jumpToView(),
  5701: () => services.spaceTime.jumpToView(),
};
