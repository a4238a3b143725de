import { user } from '../../core/user.ts';
import { Unbuilt } from '../../ui/Unbuilt.ts';

class LuckyDrawModel extends Unbuilt {}

export const stores = {
  luckyDraw: LuckyDrawModel,
};
export const atOpening = {
  56: () => user.luckyDraw,
};
