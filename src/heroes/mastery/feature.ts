import type { Entrances, Routes } from '../../core/Feature.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { MasteryConfig } from './MasteryConfig.ts';
import { MasteryModel } from './MasteryModel.ts';
import { MasteryViewModel } from './MasteryViewModel.ts';

export const stores = { mastery: MasteryModel };
export const offers = { mastery: () => MasteryViewModel.getInst() };
export const readTables = { mastery: () => MasteryConfig.init() };
export const atOpening = { 57: () => user.mastery };
export const views = {
  MasteryView: () => import('./MasteryView.ts'),
  MasteryChangeView: () => import('./MasteryChangeView.ts'),
  MasteryChooseView: () => import('./skillLists.ts'),
  MasteryRecommendView: () => import('./skillLists.ts'),
  MasteryPromoteView: () => import('./promoteResults.ts'),
  MasteryTenPromoteView: () => import('./promoteResults.ts'),
  MasteryResetView: () => import('./MasteryResetView.ts'),
};
export const routes: Routes = {
  5501: (hero) => services.mastery.openMastryView(hero),
};
export const entrances: Entrances = {
  57: { icon: 'yc_img_zj_png', clickCallBack: () => route(5501), getModel: () => user.mastery },
};
