/*
 * Registers the market as activity 10019; its view is imported on demand.
 */
import { MarketConf } from './MarketModel.ts';

export const activities = { 10019: MarketConf };
export const views = { MarketView: () => import('./MarketView.ts') };
