/*
 * Gives the festival login's views their data, with the model as the only source, and passes
 * claims on to it.
 */
import { computed } from 'mobx';
import { singleton } from '../../framework/singleton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { FestivalLoginModel } from './FestivalLoginModel.ts';
import { type DayRow, dayRows, LoginRewardConst } from './loginRewards.ts';

export class FestivalLoginViewModel extends ActViewModelBase<FestivalLoginModel> {
  static getInst(): FestivalLoginViewModel {
    return singleton(FestivalLoginViewModel);
  }

  constructor() {
    super(10038);
  }

  get model(): FestivalLoginModel {
    return this.getModel();
  }

  get rws() {
    return this.model.data?.rws;
  }

  get ag() {
    return this.model.data?.ag;
  }

  get daytime(): number {
    // 0 stands for data that hasn't arrived.
    return this.model.data?.d ?? 0;
  }

  @computed get Reward(): DayRow[] {
    // Days beyond `loginNum` are dropped. The result is cached as long as the observable data
    // behind it stays the same.
    return dayRows(this.model).filter(({ dayTimes }) => dayTimes <= LoginRewardConst.loginNum);
  }

  getRewardReq(day: number): Promise<void> {
    return this.model.getItemGift(day);
  }
}
