import type { Routes } from '../core/Feature.ts';
import { i18n } from '../core/i18n.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { openView } from '../core/views.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { AirdropModel } from './airdrop/AirdropModel.ts';
import { AdManager } from './boosters/AdManager.ts';
import { IdleViewModel } from './levels/IdleViewModel.ts';
import { MainLevels } from './levels/MainLevels.ts';
import { BattleView } from './levels/BattleView.ts';

export const stores = { levels: MainLevels };
export const offers = {
  ad: () => AdManager.getInstance(),
  airdrop: () => AirdropModel.getInstance(),
  idle: () => IdleViewModel.getInst(),
};
export const atLogin = () => [services.ad, services.airdrop];
export const tick = (ms: number) => {
  user.levels.update(ms / 1000);
  services.ad.update(ms);
  services.airdrop.update(ms / 1000);
};
export const views = {
  AirdropBuffTipsView: () => import('./airdrop/AirdropBuffTipsView.ts'),
  AirdropQAView: () => import('./airdrop/AirdropQAView.ts'),
  AirdropView: () => import('./airdrop/AirdropView.ts'),
  BattleView: () => ({ BattleView }),
  IdleAutoClickView: () => import('./boosters/IdleAutoClickView.ts'),
  IdleAwardsView: () => import('./income/IdleAwardsView.ts'),
  MoraleRestoreView: () => import('./morale/MoraleRestoreView.ts'),
  MoraleRetrieveView: () => import('./morale/MoraleRetrieveView.ts'),
  MoraleView: () => import('./morale/MoraleView.ts'),
};
export const routes: Routes = {
  101: 'IdleAwardsView',
  110: 'MoraleRestoreView',
  20002: 'MoraleView',
  20003: retrieveMorale,
  20004: ['IdleAutoClickView', 6],
};

function retrieveMorale() {
  if (services.idle.canOpenMorale) void openView('MoraleRetrieveView');
  else ToastUtils.showTipsDownToUp(i18n(196));
}
