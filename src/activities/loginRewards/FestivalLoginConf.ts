/*
 * Describes the festival login activity as a class: its id, a factory for its model and the name
 * of its view.
 */
import type { IActBuildConf } from '../framework/activityRegistry.ts';
import { FestivalLoginModel } from './FestivalLoginModel.ts';

export class FestivalLoginConf implements IActBuildConf {
  static readonly openAcId = 10038;
  readonly activityId = FestivalLoginConf.openAcId;

  static createModel() {
    return new FestivalLoginModel();
  }

  enterView() {
    return 'FestivalLoginView' as const;
  }
}
