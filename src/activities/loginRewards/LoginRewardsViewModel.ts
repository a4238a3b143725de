import { computed } from 'mobx';
import { singleton } from '../../framework/singleton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { type DayRow, dayRows, LoginRewardConst } from './loginRewards.ts';
import type { LoginRewardsModel } from './LoginRewardsModel.ts';

export class LoginRewardsViewModel extends ActViewModelBase<LoginRewardsModel> {
  static getInst(): LoginRewardsViewModel {
    return singleton(LoginRewardsViewModel);
  }

  constructor() {
    super(10008);
  }

  get model(): LoginRewardsModel {
    return this.getModel();
  }

  /** All days but the last one, which has a place of its own. */
  @computed get Reward(): DayRow[] {
    return dayRows(this.model).filter(({ dayTimes }) => dayTimes < LoginRewardConst.loginNum);
  }

  get SevenReward(): DayRow[] {
    return dayRows(this.model).filter(({ dayTimes }) => dayTimes >= LoginRewardConst.loginNum);
  }

  get daytime(): number {
    return this.model.day ?? 0;
  }

  getRewardReq(day: number): Promise<void> {
    return this.model.getRewardReq(day);
  }
}
