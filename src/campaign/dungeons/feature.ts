/*
 * Offers the dungeons view model, a hall view whose code loads on demand, and its route, 3702.
 */
import type { Routes } from '../../core/Feature.ts';
import { DungeonsViewModel } from './DungeonsViewModel.ts';

export const offers = { dungeons: () => DungeonsViewModel.getInstance() };
export const views = { DungeonsHallMainView: () => import('./DungeonsHallMainView.ts') };
export const routes: Routes = { 3702: 'DungeonsHallMainView' };
