import { VipPrivilegeViewModel } from './VipPrivilegeViewModel.ts';

export const offers = {
  vip: () => VipPrivilegeViewModel.getInst(),
};
export const views = {
  VipPrivilegeView: () => import('./VipPrivilegeView.ts'),
  VipProtEffectView: () => import('./VipProtEffectView.ts'),
};
