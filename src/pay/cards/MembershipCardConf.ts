import type { IActBuildConf } from '../../activities/framework/activityRegistry.ts';
import { MembershipCardModel } from './MembershipCardModel.ts';

export class MembershipCardConf implements IActBuildConf {
  static readonly openAcId = 10010;
  readonly activityId = MembershipCardConf.openAcId;

  static createModel() {
    return new MembershipCardModel();
  }

  enterView() {
    return 'RechargeMainView' as const;
  }
}
