import { FestivalLoginConf } from './FestivalLoginModel.ts';
import { LoginRewardConf } from './LoginRewardsModel.ts';

export const activities = { 10008: LoginRewardConf, 10038: FestivalLoginConf };
export const views = {
  LoginRewardsView: () => import('./LoginRewardsView.ts'),
  FestivalLoginView: () => import('./FestivalLoginView.ts'),
};
