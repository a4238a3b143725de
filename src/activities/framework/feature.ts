import type { Routes } from '../../core/Feature.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { closeView, isShown } from '../../core/views.ts';
import { staysAway, stepAside } from '../../core/wayBack.ts';
import { ActivityConfig } from './ActivityConfig.ts';
import { ActivityManager } from './ActivityManager.ts';
import { ActivityModel } from './ActivityModel.ts';
import { ActivityViewModel } from './ActivityViewModel.ts';

/** Places that are activities. */
const ACTIVITIES: Readonly<Record<number, number>> = {
  4106: 10007, 4107: 10001, 4108: 10012, 4109: 10006, 4110: 10015, 4111: 10021, 4112: 10016, 4113: 10028, 4114: 10029,
  4115: 10037, 4301: 10014, 6301: 10041, 6801: 10052, 6802: 10050, 6803: 10053, 6804: 10049, 6901: 10044, 6902: 10043,
  6903: 10046, 6904: 10042, 6905: 10045, 7001: 10055, 7002: 10056, 7003: 10057, 7004: 10058, 7005: 10059, 7006: 10060,
};

export const stores = { activity: ActivityModel };
export const offers = {
  activity: () => ActivityManager.getInst(),
  activityConfig: () => ActivityConfig,
  activityView: () => ActivityViewModel.getInst(),
};
export const views = { ActivityView: () => import('./ActivityView.ts') };
export const routes: Routes = {
  ...Object.fromEntries(Object.entries(ACTIVITIES).map(([id, activity]) => [id, () => route(20018, activity)])),
  20018: (activity) => {
    // one that nobody sees yet is none to come back to
    if (isShown('ActivityView')) stepAside('ActivityView');
    else closeView('ActivityView');
    services.activity.openActivity(Number(activity));
    staysAway();
  },
  20019: (entrance) => services.activity.enterActivity(Number(entrance)),
};
export const readTables = { activities: () => ActivityConfig.load() };
