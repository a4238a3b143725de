import { FindBackModel } from './FindBackModel.ts';
import { FindBackViewModel } from './FindBackViewModel.ts';

export const stores = { findBack: FindBackModel };
export const offers = { findBack: () => FindBackViewModel.getInst() };
export const views = {
  FindBackAllView: () => import('./FindBackAllView.ts'),
  FindBackGetView: () => import('./FindBackGetView.ts'),
};
