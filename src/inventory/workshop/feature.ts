/*
 * Names the workshop's store, its view model, its two windows, each imported only when its
 * function is called, and the route to the main window.
 */
import type { Routes } from '../../core/Feature.ts';
import { user } from '../../core/user.ts';
import { WorkModel } from './WorkModel.ts';
import { WorkViewModel } from './WorkViewModel.ts';

export const stores = { work: WorkModel };
export const offers = { work: () => WorkViewModel.getInst() };
export const views = {
  WorkMainView: () => import('./WorkMainView.ts'),
  WorkTipsView: () => import('./WorkTipsView.ts'),
};
export const atOpening = { 26: () => user.work };
export const routes: Routes = { 2601: 'WorkMainView' };
