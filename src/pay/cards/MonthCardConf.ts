import type { IActBuildConf } from '../../activities/framework/activityRegistry.ts';
import { MonthCardModel } from './MonthCardModel.ts';

export class MonthCardConf implements IActBuildConf {
  static readonly openAcId = 10009;
  readonly activityId = MonthCardConf.openAcId;

  static createModel() {
    return new MonthCardModel();
  }

  enterView() {
    return 'RechargeMainView' as const;
  }
}
