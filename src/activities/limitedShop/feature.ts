/*
 * Maps the activity's id to its configuration and its view to a lazy import.
 */
import { LimTimeShopConf } from './LimTimeShopModel.ts';

export const activities = { 10011: LimTimeShopConf };
export const views = { LimTimeShopView: () => import('./LimTimeShopView.ts') };
