import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { SurGiftMenuModel } from './SurGiftMenuModel.ts';
import { SurGiftMenuViewModel } from './SurGiftMenuViewModel.ts';

export const stores = { surgiftMenu: SurGiftMenuModel };
export const offers = { surGiftMenu: () => SurGiftMenuViewModel.getInst() };
export const tick = (ms: number) => services.surGiftMenu.updateTime(ms / 1000);
export const views = {
  SurGiftMenuPopView: () => import('./SurGiftMenuPopView.ts'),
  SurGiftMenuView: () => import('./SurGiftMenuView.ts'),
};
export const atOpening = { 85: () => user.surgiftMenu };
