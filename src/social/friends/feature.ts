import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class FriendModel extends Unbuilt {}
const friendViewModel = { isRed: false, jumpToView: tellUnbuilt };

export const stores = {
  friend: FriendModel,
};
export const offers = {
  friend: () => friendViewModel,
};
export const routes: Routes = {
  3801: (friend) => services.friend.jumpToView(friend?.type, friend?.backId),
};
