import { OpenViewModel } from './OpenViewModel.ts';

export const offers = { open: () => OpenViewModel.getInst() };
export const views = { OpenPopView: () => import('./OpenPopView.ts') };
