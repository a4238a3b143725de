import { computed } from 'mobx';
import { user } from '../../core/user.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import type { ActModelBase } from './ActModelBase.ts';

const CLOSED = 2;

/** Base of what the screens of an activity read. Made through `singleton`. */
export class ActViewModelBase<Model extends ActModelBase = ActModelBase> extends ViewModel {
  constructor(readonly activityId: number) {
    super();
  }

  @computed get state(): number {
    const model = this.getModel();
    void model.observer;
    return model.data ? model.data.actState : CLOSED;
  }

  getModel(): Model {
    return user.activity.models[this.activityId] as Model;
  }

  isExist(): boolean {
    return this.getModel().isExist;
  }
}
