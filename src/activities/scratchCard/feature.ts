import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { tellUnbuilt } from '../../ui/Unbuilt.ts';

const scratchCardViewModel = { openScratchCardView: tellUnbuilt };
const SCRATCH_CARDS = 2;

export const offers = {
  scratchCard: () => scratchCardViewModel,
};
export const routes: Routes = {
  6001: () => services.scratchCard.openScratchCardView(SCRATCH_CARDS),
};
