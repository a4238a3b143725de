import type { Brought } from '../../core/Feature.ts';
import { brought } from '../../core/features.ts';
import type { ViewName } from '../../core/views.ts';
import type { ActModelBase } from './ActModelBase.ts';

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

/** All activities by id. Who builds one exports it from their `feature.ts`: `activities = { 10008: LoginRewardConf }`. */
export const activityRegistry = (): Readonly<Record<number, ActBuildConfClass>> => brought.activities;
