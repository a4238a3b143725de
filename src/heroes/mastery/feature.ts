import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class MasteryModel extends Unbuilt {
  updateSl(_levels: object) {}
}

const masteryViewModel = { openMastryView: tellUnbuilt };

export const stores = {
  mastery: MasteryModel,
};
export const offers = {
  mastery: () => masteryViewModel,
};
export const atOpening = {
  57: () => user.mastery,
};
export const routes: Routes = {
  5501: () => services.mastery.openMastryView(),
};
