import { observable } from 'mobx';
import { ActViewModelBase } from '../../activities/framework/ActViewModelBase.ts';
import { singleton } from '../../framework/singleton.ts';
import type { FirstChargeModel, FirstChargeTemplate } from './FirstChargeModel.ts';

export class FirstChargeViewModel extends ActViewModelBase<FirstChargeModel> {
  /** 1 once the player has looked. */
  @observable accessor reddotNum = 0;

  static getInst(): FirstChargeViewModel {
    return singleton(FirstChargeViewModel);
  }

  constructor() {
    super(10002);
  }

  override init(): void {
    this.reddotNum = 0;
  }

  get isRed(): number {
    return this.isExist() && this.reddotNum === 0 ? 1 : 0;
  }

  get cf(): FirstChargeTemplate | undefined {
    return this.getModel().cf;
  }

  setReddotNum(): void {
    this.reddotNum = 1;
  }
}
