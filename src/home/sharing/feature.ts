import type { Routes } from '../../core/Feature.ts';
import { notBuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class WeChatModel extends Unbuilt {}

/** What hosts of mini-games reward, by a `WeChatTaskType`. */
const weChatViewModel = { isShow: (_task: number) => false, getRed: (_task: number) => false, getIcon: (_task: number) => '' };

export const stores = {
  wechat: WeChatModel,
};
export const offers = {
  sharing: () => weChatViewModel,
};
export const views = {
  AddTableView: notBuilt,
  AddView: notBuilt,
  AuthorView: notBuilt,
  FollowView: notBuilt,
  InviteView: notBuilt,
};
export const routes: Routes = {
  4101: 'AuthorView',
  4102: 'AddView',
  4103: 'AddTableView',
  4104: 'FollowView',
  4105: 'InviteView',
};
