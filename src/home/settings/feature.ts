import { SettingModel } from './SettingModel.ts';
import { SettingViewModel } from './SettingViewModel.ts';

export const stores = { userSetting: SettingModel };
export const offers = { setting: () => SettingViewModel.getInstance() };
export const views = {
  HeadPortraitSubView: () => import('./HeadPortraitSubView.ts'),
  SettingContactView: () => import('./SettingContactView.ts'),
  SettingMainView: () => import('./SettingMainView.ts'),
  SettingNoticeInfoView: () => import('./SettingNoticeInfoView.ts'),
  SettingNoticeView: () => import('./SettingNoticeView.ts'),
};
