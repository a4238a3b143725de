import type { Routes } from '../core/Feature.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { missing, notBuilt, tellUnbuilt, Unbuilt } from '../ui/Unbuilt.ts';

class ArmsModel extends Unbuilt {}
class DeployModel extends Unbuilt {}
class HeroArmsModel extends Unbuilt {}
class HeroModuleModel extends Unbuilt {}

const armsViewModel = { jumpToView: tellUnbuilt };
const deployViewModel = {
  jumpToDeployView: tellUnbuilt,
  isHasComType: (_hero: number, _type: number) => false,
  isOtherHasComType: (_commands: readonly number[], _type: number) => false,
};
const heroArmsViewModel = { jumpToView: tellUnbuilt };
const heroModuleViewModel = { updateRemaTime(_seconds: number) {}, jumpToView: tellUnbuilt };
/** The mecha window. */
const mechaViewModel = {
  isShowMechaRedDots: false,
  jumpToView: tellUnbuilt,
  learnState: 0,
  resetViewState(_isRemoved: boolean) {},
  openComposeShowView(_shown: object) {},
  setFirstMechaId() {},
  closeSkillView() {},
  clearInheritData() {},
  setSelectMechaSkillId(_mecha: number) {},
};
const watchHeroArms = tellUnbuilt;

const HeroModuleTab = { RESOLVE: 5 };

export const stores = {
  arms: ArmsModel,
  deploy: DeployModel,
  heroArms: HeroArmsModel,
  heroModule: HeroModuleModel,
};
export const offers = {
  deploy: () => deployViewModel,
  arms: () => armsViewModel,
  heroArms: () => heroArmsViewModel,
  heroModule: () => heroModuleViewModel,
  watchHeroArms: () => watchHeroArms,
  mecha: () => mechaViewModel,
};
export const views = {
  ModuleStudyAwardView: missing,
  ArmsMainView: notBuilt,
  HeroModuleMainView: notBuilt,
  MechaMainView: notBuilt,
  ModuleInfoView: notBuilt,
};
export const atOpening = {
  7: () => user.arms,
  18: () => user.deploy,
  65: () => user.heroArms,
  92: () => user.heroModule,
  98: () => user.heroArms,
};
export const routes: Routes = {
  701: 'ArmsMainView',
  901: () => services.deploy.jumpToDeployView(),
  3101: 'MechaMainView',
  5601: () => services.heroArms.jumpToView(),
  5603: 'HeroModuleMainView',
  5604: () => services.heroModule.jumpToView(HeroModuleTab.RESOLVE),
  20025: (arms) => services.watchHeroArms(arms),
  20027: 'ModuleInfoView',
};
