import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { LocalMineWarModel, MineWarModel } from './MineWarModel.ts';
import { LocalMineWarViewModel, MineWarViewModel } from './MineWarViewModel.ts';

export const stores = {
  minewar: MineWarModel,
  localMinewar: LocalMineWarModel,
};
export const offers = {
  mineWar: () => MineWarViewModel.getInst(),
  localMineWar: () => LocalMineWarViewModel.getInst(),
};
export const views = {
  MineWarView: () => import('./MineWarView.ts'),
  MineWarOccupyView: () => import('./MineWarOccupyView.ts'),
  MineWarAddTimeView: () => import('./MineWarAddTimeView.ts'),
  MineWarShopView: () => import('./MineWarShopView.ts'),
  MineWarFreeView: () => import('./MineWarFreeView.ts'),
  MineWarHelpView: () => import('./MineWarHelpView.ts'),
  MineWarRecordView: () => import('./MineWarRecordView.ts'),
  LocalMineWarView: () => import('./MineWarView.ts'),
  LocalMineWarOccupyView: () => import('./MineWarOccupyView.ts'),
  LocalMineWarAddTimeView: () => import('./MineWarAddTimeView.ts'),
  LocalMineWarShopView: () => import('./MineWarShopView.ts'),
  LocalMineWarFreeView: () => import('./MineWarFreeView.ts'),
  LocalMineWarHelpView: () => import('./MineWarHelpView.ts'),
  LocalMineWarRecordView: () => import('./MineWarRecordView.ts'),
};
export const tick = (ms: number) => {
  services.mineWar.update(ms / 1000);
  services.localMineWar.update(ms / 1000);
};
export const atOpening = {
  25: () => user.minewar,
  88: () => user.localMinewar,
};
export const routes: Routes = {
  3201: () => services.mineWar.openMineWarView(),
  3202: () => services.localMineWar.openMineWarView(),
};
