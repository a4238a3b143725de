import type { IActBuildConf } from '../../activities/framework/activityRegistry.ts';
import { FirstChargeModel } from './FirstChargeModel.ts';

export class FirstChargeConf implements IActBuildConf {
  static readonly openAcId = 10002;
  readonly activityId = FirstChargeConf.openAcId;

  static createModel() {
    return new FirstChargeModel();
  }

  enterView() {
    return 'FirstChargeView' as const;
  }
}
