/*
 * Maps the activity's id to its configuration and its view names to lazy imports.
 */
import { LeisurelyFishConf } from './LeisurelyFishModel.ts';

export const activities = { 10046: LeisurelyFishConf };
export const views = {
  LeisurelyFishLookView: () => import('./LeisurelyFishLookView.ts'),
  LeisurelyFishView: () => import('./LeisurelyFishView.ts'),
};
