import type { Routes } from '../../core/Feature.ts';
import { openView } from '../../core/views.ts';
import { user } from '../../core/user.ts';
import { ExpeditionConfig, ExpeditionMode } from './ExpeditionConfig.ts';
import { ExpeditionModel } from './ExpeditionModel.ts';
import { ExpeditionViewModel } from './ExpeditionViewModel.ts';

export const stores = { expedition: ExpeditionModel };
export const offers = { expedition: () => ExpeditionViewModel.getInst() };
export const tick = (ms: number) => user.expedition.updateShopT(ms);
export const views = {
  ExpediCustomDetaView: () => import('./ExpediCustomDetaView.ts'),
  ExpediDiscShopView: () => import('./ExpediDiscShopView.ts'),
  ExpeditionCustomsView: () => import('./ExpeditionCustomsView.ts'),
  ExpeditionMainView: () => import('./ExpeditionMainView.ts'),
};
export const atOpening = { 50: () => user.expedition };
export const readTables = { expedition: () => ExpeditionConfig.load() };
export const routes: Routes = {
  3302: () => openView('ExpeditionMainView', ExpeditionMode.normal),
  3303: () => openView('ExpeditionMainView', ExpeditionMode.difficult),
  20021: 'ExpeditionMainView',
};
