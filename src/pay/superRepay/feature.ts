import { user } from '../../core/user.ts';
import { SuperRepayModel } from './SuperRepayModel.ts';

export const stores = {
  superRepay: SuperRepayModel,
};
export const views = {
  SuperRepayView: () => import('./SuperRepayView.ts'),
};
export const atOpening = {
  63: () => user.superRepay,
};
