import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { tellUnbuilt } from '../../ui/Unbuilt.ts';

const richStarViewModel = { openRichStarView: tellUnbuilt };

export const offers = {
  richStar: () => richStarViewModel,
};
export const routes: Routes = {
  6701: () => services.richStar.openRichStarView(),
};
