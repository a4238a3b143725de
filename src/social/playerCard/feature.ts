import type { Routes } from '../../core/Feature.ts';
import { AvatarModel } from './AvatarModel.ts';
import { AvatarViewModel } from './AvatarViewModel.ts';

export const stores = { avatar: AvatarModel };
export const offers = { playerCard: () => AvatarViewModel.getInst() };
export const views = { AvatarInfoPopView: () => import('./AvatarInfoPopView.ts') };
export const routes: Routes = { 20022: 'AvatarInfoPopView' };
