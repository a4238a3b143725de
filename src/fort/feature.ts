import type { Routes } from '../core/Feature.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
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
  FFBHRewardsPreviewView: () => import('./fights/FFBHRewardsPreviewView.ts'),
  FortBoxPopView: () => import('./fights/FortBoxPopView.ts'),
  FortBuyView: () => import('./FortBuyView.ts'),
  FortCoinPopView: () => import('./home/FortCoinPopView.ts'),
  FortFightBossTipsPopView: () => import('./fights/FortFightBossTipsPopView.ts'),
  FortFightBossView: () => import('./fights/FortFightBossView.ts'),
  FortFightEnemyView: () => import('./fights/FortFightEnemyView.ts'),
  FortFightPlayerMirrorView: () => import('./fights/FortFightPlayerMirrorView.ts'),
  FortFightSweepWinView: () => import('./fights/FortFightSweepWinView.ts'),
  FortFriendMainPopView: () => import('./friends/FortFriendMainPopView.ts'),
  FortFriendView: () => import('./friends/FortFriendView.ts'),
  FortIntegralRankMainView: () => import('./ranking/FortIntegralRankMainView.ts'),
  FortMainView: () => import('./home/FortMainView.ts'),
  FortPrayAwardPopView: () => import('./pool/FortPrayAwardPopView.ts'),
  FortPrayHelpPopView: () => import('./pool/FortPrayHelpPopView.ts'),
  FortPrayPopView: () => import('./pool/FortPrayPopView.ts'),
  FortPrayRecordPopView: () => import('./pool/FortPrayRecordPopView.ts'),
  FortPrayResultPopView: () => import('./FortPrayResultPopView.ts'),
  FortTrainEnergyPopView: () => import('./training/FortTrainEnergyPopView.ts'),
  FortTrainModePopView: () => import('./training/FortTrainModePopView.ts'),
  FortTrainPopView: () => import('./training/FortTrainPopView.ts'),
  FortTrainQuestionPopView: () => import('./training/FortTrainQuestionPopView.ts'),
};
export const atOpening = {
  15: () => user.fort,
};
export const routes: Routes = {
  1501: 'FortMainView',
  1502: (player) => services.fort.jumpFriendFort(player),
};
