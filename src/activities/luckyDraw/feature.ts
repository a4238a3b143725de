import { user } from '../../core/user.ts';
import { Unbuilt } from '../../ui/Unbuilt.ts';

class LuckyDrawModel extends Unbuilt {}

export const stores = {
  luckyDraw: LuckyDrawModel,
};
/** It runs at times only. */
const luckyDrawViewModel = { isOpen: false };

export const offers = {
  luckyDraw: () => luckyDrawViewModel,
};
export const atOpening = {
  56: () => user.luckyDraw,
};
