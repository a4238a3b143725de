import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { FriendModel } from './FriendModel.ts';
import { FriendViewModel } from './FriendViewModel.ts';

export const stores = { friend: FriendModel };
export const offers = { friend: () => FriendViewModel.getInst() };
export const atLogin = () => [user.friend];
export const views = { FriendMainView: () => import('./FriendMainView.ts') };
export const routes: Routes = {
  3801: (friend) => services.friend.jumpToView(friend?.type, friend?.backId),
};
