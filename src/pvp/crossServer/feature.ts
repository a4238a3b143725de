/*
 * Offers the helper as `crossServer` and opens the hall, imported on demand, by route 3703.
 */
import type { Routes } from '../../core/Feature.ts';
import { CrossServerUtils } from './CrossServerUtils.ts';

export const offers = { crossServer: () => CrossServerUtils };
export const views = { CrossServerHallView: () => import('./CrossServerHallView.ts') };
export const routes: Routes = { 3703: 'CrossServerHallView' };
