import { action, computed, observable } from 'mobx';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { ActivityConfig, EntranceType, type EntranceRow } from './ActivityConfig.ts';
import type { ActModelBase } from './ActModelBase.ts';

/** Entrances that live from payments. */
const PAID_ENTRANCES: readonly number[] = [101, 103, 105, 112, 113];
const SORT_STEP = 10_000;

/** Whether the player has come far enough for an activity. */
export function isReached({ data }: ActModelBase): boolean {
  const { ul = 0, od = 0 } = data?.actTemp ?? {};
  return ul <= user.levels.passLevel && od <= user.server.openDay;
}

/** Which activities the player sees, and by which entrances. */
export class ActivityViewModel {
  /** The activity whose page shows in the shared window. */
  @observable accessor _section: number | undefined;
  /** The same, also when the player has left it. */
  lastSection: number | undefined;

  static getInst(): ActivityViewModel {
    return singleton(ActivityViewModel);
  }

  get section(): number | undefined {
    return this._section;
  }

  /** The icons of the main screen, in their order. */
  @computed get availaActFacade(): EntranceRow[] {
    const rows = new Set<EntranceRow>();
    for (const activity of this.getActivityList()) {
      const entrance = ActivityConfig.getActEntrance(activity);
      const row = entrance !== undefined && !this.isHide(entrance) && ActivityConfig.getEnreanceDataMsg(entrance);
      if (!row) continue;
      const linked = row.type === EntranceType.LINKED && ActivityConfig.getEnreanceDataMsg(row.linke);
      if (linked) rows.add(linked);
      rows.add(row);
    }
    const keyOf = ({ sortid, id }: EntranceRow) => sortid * SORT_STEP + id;
    return [...rows].sort((a, b) => keyOf(a) - keyOf(b));
  }

  @action changeSection(activity?: number): void {
    this._section = activity;
    this.lastSection = activity ?? this.lastSection;
  }

  /** The activities that the player sees now. */
  getActivityList(): number[] {
    const { activity } = user;
    return activity.availableActs.filter((id) => {
      const model = activity.models[id];
      return model && !activity.isActBanned(id) && model.isActVisible() && isReached(model);
    });
  }

  getIsOpenActivity(activity: number): boolean {
    return this.getActivityList().includes(activity);
  }

  getUnityActivities(entrance: number): number[] {
    const visible = this.getActivityList();
    return ActivityConfig.getEntranceAct(entrance).filter((id) => visible.includes(id));
  }

  /** Seconds that stand under an icon; 0: none. Several activities behind one icon have no common end. */
  getEnterIconTime(entrance: number): number {
    const model = user.activity.models[Number(ActivityConfig.getEnreanceDataMsg(entrance)?.activity)];
    return !model?.data || model.data.actTemp?.cd === 0 ? 0 : model.remainCountdown;
  }

  getActivityFacade(activity: number) {
    return ActivityConfig.activityFacade.get(activity);
  }

  isHide(entrance: number): boolean {
    return !user.rechargeAvaiable && PAID_ENTRANCES.includes(entrance);
  }
}
