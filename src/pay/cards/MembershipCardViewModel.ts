import { computed } from 'mobx';
import { ActViewModelBase } from '../../activities/framework/ActViewModelBase.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import type { MembershipCardModel, MembershipEntry } from './MembershipCardModel.ts';

export class MembershipCardViewModel extends ActViewModelBase<MembershipCardModel> {
  static getInst(): MembershipCardViewModel {
    return singleton(MembershipCardViewModel);
  }

  constructor() {
    super(10010);
  }

  @computed get memshipDats(): MembershipEntry[] {
    return this.getModel().allMemshipCardInfos
      .filter(({ passLv }) => passLv <= user.levels.passLevel)
      .toSorted((a, b) => CommonUtils.setSort(a) - CommonUtils.setSort(b));
  }

  @computed get memberAllRed(): boolean {
    return this.getModel().allMemshipCardInfos.some(({ state }) => state === RewardState.NOTGET);
  }
}
