import type { Routes } from '../../core/Feature.ts';
import { closeView } from '../../core/views.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import type { EntranceFacade } from '../../home/ActivityIcon.ts';
import type { EntranceRow } from '../../home/ActivityIconLayout.ts';
import { notBuilt, tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class ActivityModel extends Unbuilt {
  readonly models = new Map<number, { reddot: boolean }>();
  isActBanned(_id: number) {
    return true;
  }
}

/** Which activities there are, and how they are built. */
const activityConfig = { initActivityConfig() {}, facades: new Map<number, EntranceFacade>() };

const activityViewModel = {
  availaActFacade: [] as EntranceRow[],
  getActivityList: (): { id: number }[] => [],
  getUnityActivities: (_entrance: number): { id: number }[] => [],
  getEnterIconTime: (_entrance: number) => 0,
};

const activityManager = { openActivity: tellUnbuilt, enterActivity: tellUnbuilt };

/** Places that are activities. */
const ACTIVITIES: Readonly<Record<number, number>> = {
  4106: 10007, 4107: 10001, 4108: 10012, 4109: 10006, 4110: 10015, 4111: 10021, 4112: 10016, 4113: 10028, 4114: 10029,
  4115: 10037, 4301: 10014, 6301: 10041, 6801: 10052, 6802: 10050, 6803: 10053, 6804: 10049, 6901: 10044, 6902: 10043,
  6903: 10046, 6904: 10042, 6905: 10045, 7001: 10055, 7002: 10056, 7003: 10057, 7004: 10058, 7005: 10059, 7006: 10060,
};

function openActivity(id: number | string) {
  closeView('ActivityView');
  services.activity.openActivity(Number(id));
}

export const stores = {
  activity: ActivityModel,
};
export const offers = {
  activity: () => activityManager,
  activityConfig: () => activityConfig,
  activityView: () => activityViewModel,
};
export const views = {
  ActivityView: notBuilt,
};
export const routes: Routes = {
  ...Object.fromEntries(Object.entries(ACTIVITIES).map(([id, activity]) => [id, () => route(20018, activity)])),
  20018: openActivity,
  20019: (entrance) => services.activity.enterActivity(Number(entrance)),
};
