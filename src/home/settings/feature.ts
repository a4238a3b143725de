import { notBuilt } from '../../ui/Unbuilt.ts';
import { SettingModel } from './SettingModel.ts';
import { SettingViewModel } from './SettingViewModel.ts';

export const stores = { userSetting: SettingModel };
export const offers = { setting: () => SettingViewModel.getInst() };
export const views = {
  HeadPortraitSubView: () => import('./HeadPortraitSubView.ts'),
  SettingContactView: () => import('./SettingContactView.ts'),
  SettingMainView: () => import('./SettingMainView.ts'),
  SettingNoticeView: notBuilt,
};
