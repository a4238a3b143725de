import type { Routes } from '../../core/Feature.ts';
import { notBuilt } from '../../ui/Unbuilt.ts';

const dungeonsViewModel = { reddot: false };

export const offers = {
  dungeons: () => dungeonsViewModel,
};
export const views = {
  DungeonsHallMainView: notBuilt,
};
export const routes: Routes = {
  3702: 'DungeonsHallMainView',
};
