import { CombineDrawConf } from './CombineDrawModel.ts';
import { CombineGiftConf } from './CombineGiftModel.ts';
import { CombinePresentConf } from './CombinePresentModel.ts';
import { CombineRechargeConf } from './CombineRechargeModel.ts';
import { CombineShopConf } from './CombineShopModel.ts';
import { CombineSignConf } from './CombineSignModel.ts';
import { CombineSignViewModel } from './CombineSignViewModel.ts';

export const offers = { combineSign: () => CombineSignViewModel.getInst() };
export const activities = {
  10048: CombineRechargeConf, 10049: CombinePresentConf, 10050: CombineSignConf, 10051: CombineDrawConf, 10052: CombineShopConf,
  10053: CombineGiftConf,
};
export const views = {
  CombineDrawView: () => import('./CombineDrawView.ts'),
  CombineDrawRewardView: () => import('./CombineDrawRewardView.ts'),
  CombineDrawShowView: () => import('./CombineDrawShowView.ts'),
  CombineGiftView: () => import('./CombineGiftView.ts'),
  CombinePresentView: () => import('./CombinePresentView.ts'),
  CombinePresentTipsView: () => import('./CombinePresentTipsView.ts'),
  CombineRechargeView: () => import('./CombineRechargeView.ts'),
  CombineRechargeTipsView: () => import('./CombineRechargeTipsView.ts'),
  CombineShopView: () => import('./CombineShopView.ts'),
  CombineShopRewardView: () => import('./CombineShopRewardView.ts'),
  CombineSignView: () => import('./CombineSignView.ts'),
};
