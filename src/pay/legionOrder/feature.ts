import { user } from '../../core/user.ts';
import { LegionOrderModel } from './LegionOrderModel.ts';

export const stores = {
  legionOrder: LegionOrderModel,
};
export const views = {
  LegionOrderView: () => import('./LegionOrderView.ts'),
};
export const atOpening = {
  59: () => user.legionOrder,
};
