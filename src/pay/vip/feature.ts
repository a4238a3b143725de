import { missing, notBuilt } from '../../ui/Unbuilt.ts';

const vipPrivilegeViewModel = { hasVipRed: false };

export const offers = {
  vip: () => vipPrivilegeViewModel,
};
export const views = {
  VipProtEffectView: missing,
  VipPrivilegeView: notBuilt,
};
