import { RechargeGiftConf } from './RechargeGiftModel.ts';

export const activities = { 10003: RechargeGiftConf };
export const views = { RechargeGiftView: () => import('./RechargeGiftView.ts') };
