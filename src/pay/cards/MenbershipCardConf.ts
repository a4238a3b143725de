import type { IActBuildConf } from '../../activities/framework/activityRegistry.ts';
import { MembershipCardModel } from './MembershipCardModel.ts';

export class MenbershipCardConf implements IActBuildConf {
  static readonly openAcId = 10010;
  readonly activityId = MenbershipCardConf.openAcId;

  static createModel() {
    return new MembershipCardModel();
  }

  enterView() {
    return 'RechargeMainView' as const;
  }
}
