/*
 * Hooks the arms into the program through the tables exported here. Views are named with functions
 * that import their module when called, so registering them loads none by itself. A tap on the
 * entrance goes to route 5601, which asks the service to jump to its view, while route 20025 hands
 * what was tapped to `watchHeroArms`.
 */
import type { Entrances, Routes } from '../../core/Feature.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { HeroArmsConfig } from './HeroArmsConfig.ts';
import { HeroArmsModel } from './HeroArmsModel.ts';
import { HeroArmsViewModel } from './HeroArmsViewModel.ts';
import { watchHeroArms } from './watchHeroArms.ts';

export const stores = { heroArms: HeroArmsModel };
/**
 * One pair for each arm, so two arms of one `tid` give two pairs of 1 and not one of 2. Before the
 * arms open `am` is undefined, and the list is empty.
 */
export const owns = () => Object.values(user.heroArms.am ?? {}).map(({ tid }) => [tid, 1] as const);
export const offers = { heroArms: () => HeroArmsViewModel.getInst(), heroArmsConfig: () => HeroArmsConfig };
export const views = {
  HeroArmsInfoView: () => import('./HeroArmsInfoView.ts'),
  HeroArmsMainUpView: () => import('./HeroArmsMainUpView.ts'),
  HeroArmsMainView: () => import('./HeroArmsMainView.ts'),
  HeroArmsMarkBookView: () => import('./HeroArmsMarkBookView.ts'),
  HeroArmsMarkBuildView: () => import('./HeroArmsMarkBuildView.ts'),
  HeroArmsPutView: () => import('./HeroArmsPutView.ts'),
  HeroArmsSkillView: () => import('./HeroArmsSkillView.ts'),
  HeroArmsStepInfoView: () => import('./HeroArmsStepInfoView.ts'),
};
export const atOpening = { 65: () => user.heroArms, 98: () => user.heroArms };
export const readTables = { heroArms: () => HeroArmsConfig.load() };
export const routes: Routes = {
  5601: () => services.heroArms.jumpToView(),
  20025: watchHeroArms,
};
export const entrances: Entrances = {
  65: { icon: 'yc_img_wz_png', clickCallBack: () => route(5601), getModel: () => user.heroArms },
};
