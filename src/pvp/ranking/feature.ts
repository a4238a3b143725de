import type { Routes } from '../../core/Feature.ts';
import { openView } from '../../core/views.ts';
import { user } from '../../core/user.ts';
import { RankModel } from './RankModel.ts';
import { RankViewModel } from './RankViewModel.ts';

export const stores = { rank: RankModel };
export const offers = { rank: () => RankViewModel.getInstance() };
export const atLogin = () => [user.rank];
export const views = { RankListView: () => import('./RankListView.ts') };
export const routes: Routes = { 2101: (openType) => openView('RankListView', { openType }) };
