import type { Routes } from '../core/Feature.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { notBuilt, tellUnbuilt, Unbuilt } from '../ui/Unbuilt.ts';

class LegionModel extends Unbuilt {
  legionContribute = '0';
  /** The player's legion. */
  lvo: object | undefined;
  hasLegion = false;
  applyJoin(_id: number) {
    tellUnbuilt();
  }
}

const legionViewModel = {
  isRed: false,
  legionLv: 0, openLegionMainView: tellUnbuilt, jumpLegionActivityViewFirst: tellUnbuilt,
};

export const stores = {
  legion: LegionModel,
};
export const offers = {
  legion: () => legionViewModel,
};
export const views = {
  LegionJoinView: notBuilt,
};
export const atOpening = {
  17: () => user.legion,
};
export const routes: Routes = {
  1701: () => services.legion.openLegionMainView(),
  1703: () => services.legion.jumpLegionActivityViewFirst(),
  20016: 'LegionJoinView',
};
