/*
 * Connects recruiting to the rest of the game through plain exported tables: its store, view
 * model, per-tick update, views, red hint and route. Each view sits behind a function with a
 * dynamic import, so naming it here doesn't load it; the two panels come from the same module.
 */
import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { RecruitModel } from './RecruitModel.ts';
import { RecruitViewModel } from './RecruitViewModel.ts';

export const stores = { recruit: RecruitModel };
export const offers = { recruit: () => RecruitViewModel.getInst() };
export const atLogin = () => [user.recruit];
export const tick = (ms: number) => user.recruit.updateTime(ms);
export const views = {
  RecruitMainView: () => import('./RecruitMainView.ts'),
  RecruitNormalView: () => import('./panels.ts'),
  RecruitCampView: () => import('./panels.ts'),
  RecruitBuyTipView: () => import('./RecruitBuyTipView.ts'),
  RecruitPrePopView: () => import('./RecruitPrePopView.ts'),
  RecruitSelectCampPopView: () => import('./RecruitSelectCampPopView.ts'),
  RecruitEffectView: () => import('./RecruitEffectView.ts'),
  RecruitGetView: () => import('./RecruitGetView.ts'),
  RecruitResultPopView: () => import('./RecruitResultPopView.ts'),
};
/**
 * Uses the same key as the route below, so the hint and the jump belong together.
 */
export const raises = { 1401: () => services.recruit.isRed };
export const routes: Routes = {
  1401: () => services.recruit.jumpToView(),
};
