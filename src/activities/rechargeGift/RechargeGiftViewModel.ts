import { action, observable } from 'mobx';
import { singleton } from '../../framework/singleton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { RechargeGiftModel } from './RechargeGiftModel.ts';

export class RechargeGiftViewModel extends ActViewModelBase<RechargeGiftModel> {
  /** 1: the player has seen the offer. */
  @observable accessor reddotNum = 0;

  static getInst(): RechargeGiftViewModel {
    return singleton(RechargeGiftViewModel);
  }

  constructor() {
    super(10003);
  }

  override init(): void {
    this.reddotNum = 0;
  }

  get cf() {
    return this.getModel().data?.cf;
  }

  get isRed(): number {
    return this.isExist() && !this.isClose && !this.reddotNum ? 1 : 0;
  }

  @action setReddotNum(): void {
    this.reddotNum = 1;
  }
}
