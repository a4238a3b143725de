import { LimitGiftModel } from './LimitGiftModel.ts';
import { LimitGiftViewModel } from './LimitGiftViewModel.ts';

export const offers = {
  limitGift: () => LimitGiftViewModel.getInst(),
  limitGiftModel: () => LimitGiftModel.getInst(),
};
export const views = { LimitGiftView: () => import('./LimitGiftView.ts') };
