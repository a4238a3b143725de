/*
 * Declares what the commands add to the program: their store, view model, views, tables, route and
 * entrance. The entrance leads to route 901, which opens the window through `services.deploy`.
 */
import type { Entrances, Routes } from '../../core/Feature.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { DeployConfig } from './DeployConfig.ts';
import { DeployModel } from './DeployModel.ts';
import { DeployViewModel } from './DeployViewModel.ts';

export const stores = { deploy: DeployModel };
/**
 * One pair for each command, so a tid held twice appears twice; before the commands are loaded the
 * list is empty.
 */
export const owns = () => Object.values(user.deploy.cm ?? {}).map(({ tid }) => [tid, 1] as const);
export const offers = { deploy: () => DeployViewModel.getInst() };
/**
 * Each view is imported when its function is called, which keeps its code out of the start.
 */
export const views = {
  DeployMainView: () => import('./DeployMainView.ts'),
  DeploySkillMainView: () => import('./DeploySkillMainView.ts'),
  DeployInfoView: () => import('./DeployInfoView.ts'),
  DeployUpView: () => import('./DeployUpView.ts'),
  DeployStarView: () => import('./DeployStarView.ts'),
  DeployQualityView: () => import('./DeployQualityView.ts'),
  DeployReShowView: () => import('./DeployReShowView.ts'),
  DeployReChooseView: () => import('./DeployReChooseView.ts'),
};
export const atOpening = { 18: () => user.deploy };
export const readTables = { commands: () => DeployConfig.load() };
export const routes: Routes = { 901: () => services.deploy.jumpToDeployView() };
export const entrances: Entrances = {
  18: { icon: 'yc_img_zh_png', clickCallBack: () => route(901), getModel: () => user.deploy },
};
