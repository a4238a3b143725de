import { inOrder, RewardState } from '../../core/kinds/RewardState.ts';
import { singleton } from '../../framework/singleton.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { ConsumeRequiteModel } from './ConsumeRequiteModel.ts';

const PAUSE = 200;

export class ConsumeRequiteViewModel extends ActViewModelBase<ConsumeRequiteModel> {
  static getInst(): ConsumeRequiteViewModel {
    return singleton(ConsumeRequiteViewModel);
  }

  constructor() {
    super(10031);
  }

  get consumeRequiteDatas() {
    return inOrder(Object.values(this.getModel().consumeRequiteDatas));
  }

  get canReceRed(): boolean {
    return this.consumeRequiteDatas.some(({ state }) => state === RewardState.NOTGET);
  }

  @UIUtils.limiter(PAUSE)
  reqRece(index: number): Promise<void> {
    return this.getModel().reqRece(index);
  }
}
