import type { Entrances, Routes } from '../../core/Feature.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { HeroModuleTab } from './HeroModuleConst.ts';
import { HeroModuleModel } from './HeroModuleModel.ts';
import { HeroModuleViewModel } from './HeroModuleViewModel.ts';

export const stores = { heroModule: HeroModuleModel };
export const offers = { heroModule: () => HeroModuleViewModel.getInst() };
export const tick = (ms: number) => services.heroModule.updateRemaTime(ms / 1000);
export const views = {
  HeroModuleMainView: () => import('./HeroModuleMainView.ts'),
  ModuleCampSuitMainView: () => import('./ModuleCampSuitMainView.ts'),
  ModuleChangePositionView: () => import('./ModuleChangePositionView.ts'),
  ModuleChangeSuitView: () => import('./ModuleChangeSuitView.ts'),
  ModuleCheckView: () => import('./ModuleCheckView.ts'),
  ModuleChooseCampView: () => import('./ModuleChooseCampView.ts'),
  ModuleChoosePositionView: () => import('./ModuleChoosePositionView.ts'),
  ModuleEquipResView: () => import('./ModuleEquipResView.ts'),
  ModuleInfoView: () => import('./ModuleInfoView.ts'),
  ModuleStudyAwardView: () => import('./ModuleStudyAwardView.ts'),
};
export const atOpening = { 92: () => user.heroModule };
export const routes: Routes = {
  5603: 'HeroModuleMainView',
  5604: () => services.heroModule.jumpToView(HeroModuleTab.RESOLVE),
  20027: 'ModuleInfoView',
};
export const entrances: Entrances = {
  92: { icon: 'yc_img_mz_png', clickCallBack: () => route(5603), getModel: () => user.heroModule },
};
