import { user } from '../../core/user.ts';
import { LimitRecharModel } from './LimitRecharModel.ts';

export const stores = {
  limitRechar: LimitRecharModel,
};
export const views = {
  LimitRechargeView: () => import('./LimitRechargeView.ts'),
};
export const atOpening = {
  64: () => user.limitRechar,
};
