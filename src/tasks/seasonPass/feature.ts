import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { MedalConfig } from './MedalConfig.ts';
import { MedalModel } from './MedalModel.ts';
import { MedalViewModel } from './MedalViewModel.ts';

const EXPERIENCE = 33;

export const stores = { medal: MedalModel };
export const owns = () => [[EXPERIENCE, services.medal.allExperience] as const];
export const offers = { medal: () => MedalViewModel.getInst(), medalConfig: () => MedalConfig };
export const views = {
  MedalActiveView: () => import('./MedalActiveView.ts'),
  MedalBuyView: () => import('./MedalBuyView.ts'),
  MedalMainView: () => import('./MedalMainView.ts'),
};
export const atOpening = { 8: () => user.medal };
export const routes: Routes = { 3001: () => services.medal.jumpToView() };
