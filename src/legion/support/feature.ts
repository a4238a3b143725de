import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { notBuilt, tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class LegionSupportModel extends Unbuilt {}
const legionSupportViewModel = { jumpLegionSupportViewFirst: tellUnbuilt, allSuppotRed: false };

export const stores = {
  legionSupport: LegionSupportModel,
};
export const offers = {
  legionSupport: () => legionSupportViewModel,
};
export const atLogin = () => [user.legionSupport];
export const views = {
  LegionSupportView: notBuilt,
};
export const routes: Routes = {
  1702: () => services.legionSupport.jumpLegionSupportViewFirst(),
};
