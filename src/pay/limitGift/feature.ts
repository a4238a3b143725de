import { services } from '../../core/services.ts';
import { LimitGiftModel } from './LimitGiftModel.ts';
import { LimitGiftViewModel } from './LimitGiftViewModel.ts';

export const offers = {
  limitGift: () => LimitGiftViewModel.getInst(),
  limitGiftModel: () => LimitGiftModel.getInst(),
};
export const tick = (ms: number) => services.limitGift.updateGiftTime(ms / 1000);
export const views = { LimitGiftView: () => import('./LimitGiftView.ts') };
