/*
 * Names the model and the view of the login rewards, the model through a static factory.
 */
import type { IActBuildConf } from '../framework/activityRegistry.ts';
import { LoginRewardsModel } from './LoginRewardsModel.ts';

export class LoginRewardConf implements IActBuildConf {
  static createModel() {
    return new LoginRewardsModel();
  }

  enterView() {
    return 'LoginRewardsView' as const;
  }
}
