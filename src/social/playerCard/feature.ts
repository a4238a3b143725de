import type { Routes } from '../../core/Feature.ts';
import { AvatarModel } from './AvatarModel.ts';

export const stores = { avatar: AvatarModel };
export const views = { AvatarInfoPopView: () => import('./AvatarInfoPopView.ts') };
export const routes: Routes = { 20022: 'AvatarInfoPopView' };
