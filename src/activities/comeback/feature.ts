import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BackModel } from './BackModel.ts';
import { BackViewModel } from './BackViewModel.ts';

export const stores = { back: BackModel };
export const offers = { back: () => BackViewModel.getInst() };
export const views = { BackMainView: () => import('./BackMainView.ts') };
export const atLogin = () => [user.back];
export const tick = (ms: number) => user.back.update(ms);
export const routes: Routes = {
  6601: () => services.back.openBackView(),
};
