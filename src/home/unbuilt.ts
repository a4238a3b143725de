import type { Routes } from '../core/Feature.ts';
import { Container } from '../engine/display/Container.ts';
import { notBuilt, Unbuilt } from '../ui/Unbuilt.ts';

class SettingModel extends Unbuilt {
  parsData(_body: unknown) {}
  pushUpdate(_body: unknown) {}
}
class WeChatModel extends Unbuilt {}

const settingViewModel = { isShowNoticeRed: false };

/** What belongs to the head bar and isn't built yet: it takes no room. */
class EmptyPart extends Container {
  updateActivities(_activities: readonly object[]) {}
  update(_states: unknown) {}
}
const homeParts = {
  newActivityColumn: () => new EmptyPart(),
  newLimitActivityWidget: () => new EmptyPart(),
  newComposeReminder: () => new EmptyPart(),
};
const openViewModel = { checkOpenPop() {}, checkOpenRed(_route: number) {} };

export const stores = {
  userSetting: SettingModel,
  wechat: WeChatModel,
};
export const offers = {
  setting: () => settingViewModel,
  homeParts: () => homeParts,
  open: () => openViewModel,
};
export const views = {
  AddTableView: notBuilt,
  AddView: notBuilt,
  AuthorView: notBuilt,
  FollowView: notBuilt,
  InviteView: notBuilt,
  SettingMainView: notBuilt,
};
export const routes: Routes = {
  4101: 'AuthorView',
  4102: 'AddView',
  4103: 'AddTableView',
  4104: 'FollowView',
  4105: 'InviteView',
};
