import type { Routes } from '../core/Feature.ts';
import { ItemId } from '../core/items/ItemId.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { LegionModel } from './LegionModel.ts';
import { LegionViewModel } from './LegionViewModel.ts';

export const owns = () => [[ItemId.legionContribution, user.legion.legionContribute] as const];
export const stores = {
  legion: LegionModel,
};
export const offers = {
  legion: () => LegionViewModel.getInst(),
};
export const views = {
  LegionActivityView: () => import('./headquarters/LegionActivityView.ts'),
  LegionApplyPopView: () => import('./members/LegionApplyPopView.ts'),
  LegionCreateView: () => import('./lists/LegionCreateView.ts'),
  LegionCusNoticePopView: () => import('./texts/LegionCusNoticePopView.ts'),
  LegionFlagAttrPopView: () => import('./flag/LegionFlagAttrPopView.ts'),
  LegionFlagPopView: () => import('./flag/LegionFlagPopView.ts'),
  LegionJoinView: () => import('./lists/LegionJoinView.ts'),
  LegionMainView: () => import('./headquarters/LegionMainView.ts'),
  LegionMemberPopView: () => import('./members/LegionMemberPopView.ts'),
  LegionRankPopView: () => import('./lists/LegionRankPopView.ts'),
  LegionRenamePopView: () => import('./texts/LegionRenamePopView.ts'),
  LegionSysNoticePopView: () => import('./texts/LegionSysNoticePopView.ts'),
};
export const atOpening = {
  17: () => user.legion,
};
export const routes: Routes = {
  1701: () => services.legion.openLegionMainView(),
  1703: () => services.legion.jumpLegionActivityViewFirst(),
  20016: 'LegionJoinView',
};
