import { user } from '../../core/user.ts';
import { HookGfitModel } from './HookGfitModel.ts';
import { HookGfitViewModel } from './HookGfitViewModel.ts';

export const stores = { hookGift: HookGfitModel };
export const offers = { hookGift: () => HookGfitViewModel.getInst() };
export const tick = () => user.hookGift.update();
export const views = { HookGfitView: () => import('./HookGfitView.ts') };
