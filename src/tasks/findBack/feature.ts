import { user } from '../../core/user.ts';
import { FindBackModel } from './FindBackModel.ts';
import { FindBackViewModel } from './FindBackViewModel.ts';

export const stores = { findBack: FindBackModel };
export const offers = { findBack: () => FindBackViewModel.getInst() };
export const atLogin = () => [user.findBack];
export const views = {
  FindBackAllView: () => import('./FindBackAllView.ts'),
  FindBackGetView: () => import('./FindBackGetView.ts'),
};
