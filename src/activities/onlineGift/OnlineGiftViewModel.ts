import { computed, computedStruct } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { OnlineGiftConfig } from './OnlineGiftConfig.ts';

const SYSTEM = 23;
const NOTHING_TO_CLAIM = 7499;

export const OnlineGiftState = { NOREACH: 0, NOTGET: 1, HASGET: 2 } as const;

export class OnlineGiftViewModel extends ViewModel {
  static getInst(): OnlineGiftViewModel {
    return singleton(OnlineGiftViewModel);
  }

  /** Some gift can be claimed. */
  @computed get red(): boolean {
    return this.states.some((state) => state === OnlineGiftState.NOTGET);
  }

  /** The entrance stands beside the gifts for passed levels, as long as there is something to come. */
  @computed get isShow(): boolean {
    const { onlineModel } = user.task;
    return onlineModel.taskOnlineIds.length < onlineModel.onlineTask.size && checkSystemOpenCondition(SYSTEM, false)
      && services.limitGift.ShowGiftData.length > 0;
  }

  /** Of all gifts in their order. */
  @computedStruct get states(): (number | undefined)[] {
    const { onlineModel } = user.task;
    return [...onlineModel.onlineTask.keys()].map((id) => this.getTaskState(id));
  }

  /** The time counts first: it is the server's, also when it goes back. */
  getTaskState(id: number): number | undefined {
    const { times, taskOnlineIds } = user.task.onlineModel;
    const gift = OnlineGiftConfig.getConfigById(id);
    if (!gift) return undefined;
    if (times < gift.value) return OnlineGiftState.NOREACH;
    return taskOnlineIds.includes(id) ? OnlineGiftState.HASGET : OnlineGiftState.NOTGET;
  }

  getOnlineGiftReq(id: number): Promise<void> {
    return user.task.onlineModel.getOnlineGiftReq(id);
  }

  async oneKeyAwardReq(): Promise<void> {
    if (this.red) await user.task.onlineModel.oneKeyAwardReq();
    else ToastUtils.showTipsDownToUp(i18n(NOTHING_TO_CLAIM));
  }
}
