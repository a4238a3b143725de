import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class SuperVipModel extends Unbuilt {}
const superVipManager = { openView: tellUnbuilt, showViewPop() {} };
const superVipViewModel = { isShow: false };
const SUPER_VIP = 100;

export const stores = {
  superVip: SuperVipModel,
};
export const offers = {
  superVip: () => superVipManager,
  superVipView: () => superVipViewModel,
};
export const atOpening = {
  100: () => user.superVip,
};
export const routes: Routes = {
  20028: () => services.superVip.openView(SUPER_VIP),
};
