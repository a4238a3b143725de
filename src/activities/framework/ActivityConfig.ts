import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { onReset } from '../../engine/reset.ts';
import { activityRegistry, type ActBuildConfClass, type IActBuildConf } from './activityRegistry.ts';

/** An icon of the main screen, or a group of activities. */
export type EntranceRow = Tables['activity_entrance'];

/** How an entrance looks, and where it leads. */
export interface EntranceFacade {
  enterId: number;
  icon: string;
  name: string;
  enterView: IActBuildConf['enterView'];
}

/** How an entrance opens. Others open nothing, and have no icon. */
export const EntranceType = {
  /** The shared window with a tab for each activity. */
  SHARED: 1,
  /** The activity's own window. */
  OWN: 2,
  /** The shared window of another entrance, on this one's activity. */
  LINKED: 3,
  HIDDEN: 4,
} as const;

/** Which activities belong to which entrance. */
export const ActivityConfig = {
  EntranceActivities: new Map<number, number[]>(),
  ActivitiesEntrance: new Map<number, number>(),
  facades: new Map<number, EntranceFacade>(),
  activityFacade: new Map<number, IActBuildConf>(),

  load(): void {
    for (const { id, activity } of TableReader.rows('activity_entrance').sort((a, b) => a.id - b.id)) {
      if (!activity) continue;
      const ids = activity.split(';').map(Number);
      ActivityConfig.EntranceActivities.set(id, ids);
      for (const one of ids) ActivityConfig.ActivitiesEntrance.set(one, id);
    }
  },

  getEnreanceDataMsg: (entrance: number): EntranceRow | undefined => TableReader.row('activity_entrance', entrance),
  getEntranceAct: (entrance: number): number[] => ActivityConfig.EntranceActivities.get(entrance) ?? [],
  getActEntrance: (activity: number): number | undefined => ActivityConfig.ActivitiesEntrance.get(activity),

  /** Where a version of an activity decides about the icon, its keys stand in a list, the last one for all others. */
  getEnterIcon(entrance: number): string {
    const { icon = '', influence } = ActivityConfig.getEnreanceDataMsg(entrance) ?? {};
    if (!influence) return icon;
    const keys = icon.split(';');
    const { parVer = Infinity } = (user.activity.models[influence]?.data ?? {}) as { parVer?: number };
    return keys[parVer + 1] ?? keys.at(-1)!;
  },

  /** At each login. Entrances keep the looks that they had first. */
  initActivityConfig(registry: Readonly<Record<number, ActBuildConfClass>> = activityRegistry()): void {
    for (const [key, Conf] of Object.entries(registry)) {
      const conf = new Conf();
      const entrance = ActivityConfig.getActEntrance(Number(key));
      if (entrance === undefined) continue;
      ActivityConfig.activityFacade.set(Number(key), conf);
      const { type, linke } = ActivityConfig.getEnreanceDataMsg(entrance)!;
      for (const id of type === EntranceType.LINKED ? [entrance, linke] : [entrance]) {
        if (!ActivityConfig.facades.has(id)) ActivityConfig.registerFacade(id, facadeOf(id, conf));
      }
    }
  },

  registerFacade(entrance: number, facade: EntranceFacade): void {
    ActivityConfig.facades.set(entrance, facade);
  },
};

function facadeOf(enterId: number, conf: IActBuildConf): EntranceFacade {
  const { name = '' } = ActivityConfig.getEnreanceDataMsg(enterId) ?? {};
  return { enterId, name, icon: ActivityConfig.getEnterIcon(enterId), enterView: () => conf.enterView() };
}

onReset(() => {
  for (const map of Object.values(ActivityConfig)) if (map instanceof Map) map.clear();
});
