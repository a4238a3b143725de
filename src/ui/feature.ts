import type { Routes, ViewName } from '../core/Feature.ts';
import { ToastUtils } from './tips/ToastUtils.ts';

export const offers = { tips: () => ToastUtils };
export const views = {
  AvatarScoreView: () => import('./hero/AvatarScoreView.ts'),
  CommExchangePopupView: () => import('./popups/CommExchangePopupView.ts'),
  CommonAwardPreview: () => import('./popups/CommonAwardPreview.ts'),
  CommonBuyChallNumView: () => import('./popups/CommonBuyChallNumView.ts'),
  CommonBuyItemView: () => import('./popups/CommonBuyItemView.ts'),
  CommonHelpView: () => import('./popups/CommonHelpView.ts'),
  CommonRankRewardView: () => import('./popups/CommonRankRewardView.ts'),
  CommonReceAwardView: () => import('./popups/CommonReceAwardView.ts'),
  CommonTipView: () => import('./popups/CommonTipView.ts'),
  GetArticleView: () => import('./items/GetArticleView.ts'),
};
export const counters: readonly ViewName[] = ['CommonBuyItemView'];
export const routes: Routes = { 20020: 'CommonBuyItemView' };
