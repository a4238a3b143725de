import { observable } from 'mobx';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';

/** What the settings remember while the game runs. */
export class SettingViewModel extends ViewModel {
  /** The kind of feedback that was chosen last. */
  @observable accessor fkCheckIndex = 1;
  /** Notices that were unread when the board opened, and not tapped since. */
  noticesRedMap = observable.map<number, boolean>();

  static getInst(): SettingViewModel {
    return singleton(SettingViewModel);
  }

  override init(): void {
    this.noticesRedMap = observable.map();
  }

  get isShowNoticeRed(): boolean {
    return user.userSetting.nrp === 1;
  }
}
