/*
 * Registers the lucky draw's model, view model and views; the functions put off importing a view
 * or creating the view model until they are called.
 */
import { user } from '../../core/user.ts';
import { LuckyDrawModel } from './LuckyDrawModel.ts';
import { LuckyDrawViewModel } from './LuckyDrawViewModel.ts';

export const stores = { luckyDraw: LuckyDrawModel };
export const offers = { luckyDraw: () => LuckyDrawViewModel.getInst() };
export const views = {
  LuckyDrawTipView: () => import('./LuckyDrawTipView.ts'),
  LuckyDrawView: () => import('./LuckyDrawView.ts'),
};
export const atOpening = { 56: () => user.luckyDraw };
