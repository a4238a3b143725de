import { computed } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { ActModelBase } from './ActModelBase.ts';

const CLOSED = 2;
const OVER = 3528;
const NOT_OPEN = 16;

/** Base of what the screens of an activity read. Made through `singleton`. */
export class ActViewModelBase<Model extends ActModelBase<any, any> = ActModelBase> extends ViewModel {
  constructor(readonly activityId: number) {
    super();
  }

  @computed get state(): number {
    return this.getModel().data?.actState ?? CLOSED;
  }

  get isClose(): boolean {
    return this.getModel().isClose;
  }

  /** Before what only a running event allows: tells the player when it has ended. */
  isOver(): boolean {
    if (this.isClose) ToastUtils.show(OVER);
    return this.isClose;
  }

  /** Whoever reads anything of it follows its changes. */
  getModel(): Model {
    const model = user.activity.models[this.activityId] as Model;
    void model.observer;
    return model;
  }

  isExist(): boolean {
    return this.getModel().isExist;
  }

  /** Before its window opens: tells the player when there is no such event at the moment. */
  isOpenToEnter(): boolean {
    if (!this.isExist()) ToastUtils.showTipsDownToUp(i18n(NOT_OPEN));
    return this.isExist();
  }
}
