import { user } from '../../core/user.ts';
import { Unbuilt } from '../../ui/Unbuilt.ts';

class LegionOrderModel extends Unbuilt {}

export const stores = {
  legionOrder: LegionOrderModel,
};
export const atOpening = {
  59: () => user.legionOrder,
};
