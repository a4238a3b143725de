import type { Brought } from '../../core/Feature.ts';
import { brought } from '../../core/features.ts';
import type { ViewName } from '../../core/views.ts';
import { activityConf } from './activityConf.ts';
import { ActModelBase } from './ActModelBase.ts';

/** How an activity is built. `activityConf` makes one in a line. */
export interface IActBuildConf {
  readonly activityId: number;
  /** Its screen: a window of its own, or a page of the shared one. */
  enterView(): ViewName | undefined;
}

export interface ActBuildConfClass<Model = ActModelBase<any, any>> {
  new (): IActBuildConf;
  /** For those who open the activity from elsewhere. */
  readonly openAcId: number;
  /** Called once for each role. */
  createModel(): Model;
}

type Built = Brought<'activities'>;
/** The models by the ids of their activities. */
export type ActivityModels = Readonly<
  { [Id in keyof Built]: ReturnType<Built[Id]['createModel']> } & Record<number, ActModelBase | undefined>
>;

const IDS = Array.from({ length: 64 }, (_, index) => 10_001 + index).filter((id) => id !== 10_004 && id !== 10_005);

/** Of an activity that nobody has built yet: the server may tell of it, the player doesn't see it. */
class UnbuiltModel extends ActModelBase {
  constructor() {
    super();
    this.isHide = true;
  }
}

/** All activities by id. Who builds one exports it from his `feature.ts`: `activities = { 10008: LoginRewardConf }`. */
export function activityRegistry(): Readonly<Record<number, ActBuildConfClass>> {
  return { ...Object.fromEntries(IDS.map((id) => [id, activityConf(id, UnbuiltModel)])), ...brought.activities };
}
