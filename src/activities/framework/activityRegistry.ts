import { brought } from '../../core/features.ts';
import type { ViewName } from '../../core/views.ts';
import { ActModelBase } from './ActModelBase.ts';

/** How an activity is built. */
export interface IActBuildConf {
  readonly activityId?: number;
  /** Its screen: a window of its own, or a page of the shared one. */
  enterView(): ViewName | undefined;
}

export interface ActBuildConfClass {
  new (): IActBuildConf;
  /** For those who open the activity from elsewhere. */
  readonly openAcId?: number;
  /** Called once for each role. */
  createModel(): ActModelBase;
}

const IDS = Array.from({ length: 64 }, (_, index) => 10_001 + index).filter((id) => id !== 10_004 && id !== 10_005);

/** An activity that nobody has built yet: the server may tell of it, the player doesn't see it. */
class UnbuiltConf implements IActBuildConf {
  static createModel() {
    return Object.assign(new ActModelBase(), { isHide: true });
  }

  enterView() {
    return undefined;
  }
}

/** All activities by id. Who builds one exports it from his `feature.ts`: `activities = { 10008: LoginRewardConf }`. */
export function activityRegistry(): Readonly<Record<number, ActBuildConfClass>> {
  return { ...Object.fromEntries(IDS.map((id) => [id, UnbuiltConf])), ...brought.activities };
}
