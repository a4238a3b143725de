/*
 * Describes hero transformation to the rest of the program as tables of a store, a service, views,
 * a route and an entrance. The entrance follows route 206, which asks the service to open the
 * deploy view.
 */
import type { Entrances, Routes } from '../../core/Feature.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { MercenaryTransformationModel } from './MercenaryTransformationModel.ts';
import { MercenaryTransformationViewModel } from './MercenaryTransformationViewModel.ts';

export const stores = { mercenaryTransformation: MercenaryTransformationModel };
/**
 * Wrapped in a function, so the view model is fetched on demand and not while this module loads.
 */
export const offers = { mercenaryTransformation: () => MercenaryTransformationViewModel.getInst() };
export const atOpening = { 99: () => user.mercenaryTransformation };
/**
 * Each view module is imported when its loader is called.
 */
export const views = {
  MercenaryTransformationMainView: () => import('./MercenaryTransformationMainView.ts'),
  SkillChnageSussessView: () => import('./SkillChnageSussessView.ts'),
};
export const routes: Routes = {
  206: () => services.mercenaryTransformation.jumpToDeployView(),
};
export const entrances: Entrances = {
  99: { icon: 'yc_img_gz_png', clickCallBack: () => route(206), getModel: () => user.mercenaryTransformation },
};
