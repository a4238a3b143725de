import { notBuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class SettingModel extends Unbuilt {
  parsData(_body: unknown) {}
  pushUpdate(_body: unknown) {}
}

const settingViewModel = { isShowNoticeRed: false };

export const stores = {
  userSetting: SettingModel,
};
export const offers = {
  setting: () => settingViewModel,
};
export const views = {
  SettingMainView: notBuilt,
};
