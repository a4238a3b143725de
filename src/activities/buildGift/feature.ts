import type { Routes } from '../../core/Feature.ts';
import { BuildGiftTab } from '../../core/kinds/featureKinds.ts';
import { services } from '../../core/services.ts';
import { tellUnbuilt } from '../../ui/Unbuilt.ts';

const buildGiftViewModel = { openView: tellUnbuilt };

export const offers = {
  buildGift: () => buildGiftViewModel,
};
export const routes: Routes = {
  6401: () => services.buildGift.openView(BuildGiftTab.PRAY),
  6402: () => services.buildGift.openView(BuildGiftTab.PACK),
};
