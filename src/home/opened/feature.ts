import type { Hold } from '../../core/attention.ts';
import { OpenViewModel } from './OpenViewModel.ts';

export const offers = { open: () => OpenViewModel.getInst() };
/** Nothing new is told in an urgent tutorial. */
export const holds = (): Hold | undefined => (OpenViewModel.getInst().isHide ? 'lesson' : undefined);
export const views = { OpenPopView: () => import('./OpenPopView.ts') };
