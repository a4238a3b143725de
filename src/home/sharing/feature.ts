import type { Routes } from '../../core/Feature.ts';
import { user } from '../../core/user.ts';
import { WeChatModel } from './WeChatModel.ts';
import { WeChatViewModel } from './WeChatViewModel.ts';

export const stores = {
  wechat: WeChatModel,
};
export const offers = {
  sharing: () => WeChatViewModel.getInst(),
};
export const atLogin = () => [user.wechat];
export const views = {
  AddTableView: () => import('./AddTableView.ts'),
  AddView: () => import('./AddView.ts'),
  AuthorView: () => import('./AuthorView.ts'),
  FollowTipsView: () => import('./FollowTipsView.ts'),
  FollowView: () => import('./FollowView.ts'),
  InviteView: () => import('./InviteView.ts'),
};
export const routes: Routes = {
  4101: 'AuthorView',
  4102: 'AddView',
  4103: 'AddTableView',
  4104: 'FollowView',
  4105: 'InviteView',
};
