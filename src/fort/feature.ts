import type { Routes } from '../core/Feature.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { missing, notBuilt } from '../ui/Unbuilt.ts';
import { FortFightViewModel } from './FortFightViewModel.ts';
import { FortModel } from './FortModel.ts';
import { FortViewModel } from './FortViewModel.ts';

export const stores = {
  fort: FortModel,
};
export const offers = {
  fort: () => FortViewModel.getInst(),
  fortFight: () => FortFightViewModel.getInstance(),
};
export const tick = (ms: number) => user.fort.updateTime(ms / 1000);
export const views = {
  FortBoxPopView: notBuilt,
  FortBuyView: () => import('./FortBuyView.ts'),
  FortCoinPopView: () => import('./home/FortCoinPopView.ts'),
  FortFightBossTipsPopView: missing,
  FortFightBossView: notBuilt,
  FortFightEnemyView: notBuilt,
  FortFightPlayerMirrorView: notBuilt,
  FortFightSweepWinView: notBuilt,
  FortFriendMainPopView: () => import('./friends/FortFriendMainPopView.ts'),
  FortFriendView: () => import('./friends/FortFriendView.ts'),
  FortIntegralRankMainView: () => import('./ranking/FortIntegralRankMainView.ts'),
  FortMainView: () => import('./home/FortMainView.ts'),
  FortPrayHelpPopView: notBuilt,
  FortPrayPopView: notBuilt,
  FortPrayResultPopView: () => import('./FortPrayResultPopView.ts'),
  FortTrainModePopView: notBuilt,
  FortTrainPopView: notBuilt,
  FortTrainQuestionPopView: notBuilt,
};
/** Pushes tell of all changes, but not of those while the line was down. */
export const atLogin = () => (user.fort.isLoaded ? [user.fort] : []);
export const atOpening = {
  15: () => user.fort,
};
export const routes: Routes = {
  1501: 'FortMainView',
  1502: (player) => services.fort.jumpFriendFort(player),
};
