import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { missing, notBuilt, tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class HeroModuleModel extends Unbuilt {}
const heroModuleViewModel = { updateRemaTime(_seconds: number) {}, jumpToView: tellUnbuilt };
const HeroModuleTab = { RESOLVE: 5 };

export const stores = {
  heroModule: HeroModuleModel,
};
export const offers = {
  heroModule: () => heroModuleViewModel,
};
export const views = {
  ModuleStudyAwardView: missing,
  HeroModuleMainView: notBuilt,
  ModuleInfoView: notBuilt,
};
export const atOpening = {
  92: () => user.heroModule,
};
export const routes: Routes = {
  5603: 'HeroModuleMainView',
  5604: () => services.heroModule.jumpToView(HeroModuleTab.RESOLVE),
  20027: 'ModuleInfoView',
};
