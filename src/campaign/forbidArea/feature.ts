/*
 * Ties the area to the rest of the program: its store, shared view model, clock, windows and entry
 * points. Window modules load through dynamic imports, so their code is fetched on demand.
 */
import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { ForbidAreaModel } from './ForbidAreaModel.ts';
import { ForbidAreaViewModel } from './ForbidAreaViewModel.ts';

export const stores = { forbidArea: ForbidAreaModel };
export const offers = { forbidArea: () => ForbidAreaViewModel.getInst() };
export const tick = (ms: number) => services.forbidArea.updateRemaTime(ms);
/**
 * The keys are the names given to openView, as in openView('ForbidBattleMainView'); renaming one
 * means changing its callers too.
 */
export const views = {
  ForbidAreaMainView: () => import('./main/ForbidAreaMainView.ts'),
  ForBidEmyTroopView: () => import('./main/ForBidEmyTroopView.ts'),
  ForbidBattleMainView: () => import('./lineup/ForbidBattleMainView.ts'),
  ForbidChangeBattleView: () => import('./lineup/ForbidChangeBattleView.ts'),
  ForbidBossView: () => import('./boss/ForbidBossView.ts'),
  ForbidFullSeverChallView: () => import('./boss/ForbidFullSeverChallView.ts'),
  ForbidHurtRankMainView: () => import('./boss/ForbidHurtRankMainView.ts'),
};
export const atOpening = { 42: () => user.forbidArea };
export const routes: Routes = { 4501: () => services.forbidArea.jumpToView() };
