import { WxShareGiftConf } from './WxShareGiftModel.ts';
import { WxShareGiftViewModel } from './WxShareGiftViewModel.ts';

export const offers = { shareGift: () => WxShareGiftViewModel.getInst() };
export const activities = { 10022: WxShareGiftConf };
export const views = { WxShareGiftView: () => import('./WxShareGiftView.ts') };
