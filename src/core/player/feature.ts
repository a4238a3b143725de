import { OpenModel } from '../gates/OpenModel.ts';
import { ItemConfig } from '../items/ItemConfig.ts';
import { user } from '../user.ts';
import { ServerModel } from './ServerModel.ts';
import { UserAppearanceModel } from './UserAppearanceModel.ts';
import { UserInfoModel } from './UserInfoModel.ts';
import { UserLevelModel } from './UserLevelModel.ts';
import { UserPropertyModel } from './UserPropertyModel.ts';
import { UserResourceModel } from './UserResourceModel.ts';
import { UserVipModel } from './UserVipModel.ts';

export const stores = {
  userInfo: UserInfoModel,
  level: UserLevelModel,
  resource: UserResourceModel,
  userVip: UserVipModel,
  userProperty: UserPropertyModel,
  server: ServerModel,
  appearance: UserAppearanceModel,
  open: OpenModel,
};
export const atLogin = () => [user.open];
export const owns = () => user.resource.serverData;
export const tick = (ms: number) => user.appearance.update(ms);
export const readTables = { items: () => ItemConfig.load() };
