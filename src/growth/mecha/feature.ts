/*
 * Describes the mecha feature to the rest of the program through plain exports: its store,
 * services, windows, tables, route and entrance. Values that depend on the player or on singletons
 * sit inside functions, so they are read when called and not while the module loads.
 */
import type { Entrances, Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { MechaConfig } from './MechaConfig.ts';
import { MechaModel } from './MechaModel.ts';
import { MechaUtils } from './MechaUtils.ts';
import { MechaViewModel } from './MechaViewModel.ts';

export const stores = { mecha: MechaModel };
/**
 * Gives one pair per mecha, so two of the same template yield two pairs with a count of 1 each.
 */
export const owns = () => Object.values(user.mecha.ms ?? {}).map(({ tid }) => [tid, 1] as const);
export const offers = { mechaUtils: () => MechaUtils, mecha: () => MechaViewModel.getInst() };
/**
 * Dynamic imports: a window's code is loaded when its function is first called.
 */
export const views = {
  MechaBookAttrView: () => import('./MechaBookAttrView.ts'),
  MechaBookShowView: () => import('./MechaBookShowView.ts'),
  MechaComposeShowView: () => import('./MechaComposeShowView.ts'),
  MechaInheritShowView: () => import('./MechaInheritShowView.ts'),
  MechaMainView: () => import('./MechaMainView.ts'),
  MechaSelectView: () => import('./MechaSelectView.ts'),
  MechaSkillBookView: () => import('./MechaSkillBookView.ts'),
  MechaSkillLearnTipsView: () => import('./MechaSkillLearnTipsView.ts'),
  MechaSkillLearnView: () => import('./MechaSkillLearnView.ts'),
  MechaSkillSelectBoxView: () => import('./MechaSkillSelectBoxView.ts'),
  MechaSkillSelectView: () => import('./MechaSkillSelectView.ts'),
};
export const atOpening = { 9: () => user.mecha };
export const readTables = { mechas: () => MechaConfig.load() };
export const routes: Routes = { 3101: 'MechaMainView' };
export const entrances: Entrances = {
  9: { icon: 'yc_img_jj_png', clickCallBack: () => services.mecha.jumpToView(), getModel: () => user.mecha },
};
