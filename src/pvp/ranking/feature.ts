import type { Routes } from '../../core/Feature.ts';
import { openView } from '../../core/views.ts';
import { notBuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class RankModel extends Unbuilt {}
const rankViewModel = { allReddot: false };

export const stores = {
  rank: RankModel,
};
export const offers = {
  rank: () => rankViewModel,
};
export const views = {
  RankListView: notBuilt,
};
export const routes: Routes = {
  2101: (openType) => openView('RankListView', { openType }),
};
