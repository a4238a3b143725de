import { observable } from 'mobx';
import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';

/** The window's tabs, by their ids. */
const TABS = [1014, 1000, 1015, 1016];
export const SettingTab = { player: 0, voice: 1, exchange: 2, service: 3 } as const;

/** What the settings remember while the game runs. */
export class SettingViewModel extends ViewModel {
  /** The kind of feedback that was chosen last. */
  @observable accessor fkCheckIndex = 1;
  /** Notices that were unread when the board opened, and not tapped since. */
  noticesRedMap = observable.map<number, boolean>();

  static getInstance(): SettingViewModel {
    return singleton(SettingViewModel);
  }

  override init(): void {
    this.noticesRedMap = observable.map();
  }

  /** Some hosts have their own customer service. */
  get tabButtonDatas(): { id: number; name: string }[] {
    const count = platform.checkFuncON(FunctionID.ROLE_KEFU_BTN) ? SettingTab.service : TABS.length;
    return TABS.slice(0, count).map((text, id) => ({ id, name: i18n(text) }));
  }

  get tabButtonReds(): { id: number; redFlag: boolean }[] {
    return TABS.map((_text, id) => ({ id, redFlag: id === SettingTab.voice && this.isShowNoticeRed }));
  }

  get isShowNoticeRed(): boolean {
    return user.userSetting.nrp === 1;
  }
}
