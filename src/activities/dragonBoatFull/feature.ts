/*
 * Ties activity 10058 to its configuration, and each view's name to an import that loads it on
 * demand.
 */
import { DragonBoatFullConf } from './DragonBoatFullModel.ts';

export const activities = { 10058: DragonBoatFullConf };
export const views = {
  DragonBoatFullView: () => import('./DragonBoatFullView.ts'),
  DragonBoatFullLookView: () => import('./DragonBoatFullLookView.ts'),
  DragonBoatFullRewardView: () => import('./DragonBoatFullRewardView.ts'),
};
