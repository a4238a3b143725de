import type { Routes } from '../../core/Feature.ts';
import { HeroViewTab } from '../../core/kinds/heroKinds.ts';
import { services } from '../../core/services.ts';
import { HeroViewModel } from './HeroViewModel.ts';

const growthResults = () => import('./results/growthResults.ts');

export const offers = { hero: () => HeroViewModel.getInst() };
export const views = {
  ActiveFetterView: () => import('./formation/ActiveFetterView.ts'),
  HeroAttrPopView: () => import('./HeroAttrPopView.ts'),
  HeroBreakResultPopView: growthResults,
  HeroDegreeResultPopView: growthResults,
  HeroEmbattleView: () => import('./formation/HeroEmbattleView.ts'),
  HeroInfoPopView: () => import('./HeroInfoPopView.ts'),
  HeroMainView: () => import('./HeroMainView.ts'),
  HeroRecommendView: () => import('./formation/HeroRecommendView.ts'),
  HeroReplaceMainView: () => import('./replace/HeroReplaceMainView.ts'),
  HeroReplaceResultView: () => import('./results/HeroReplaceResultView.ts'),
  HeroReplaceSelectView: () => import('./replace/pickers.ts'),
  HeroReplaceTargetView: () => import('./replace/pickers.ts'),
  HeroStarResultPopView: growthResults,
};
export const raises = { 201: () => services.hero.canGrow };
export const routes: Routes = {
  201: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.GRADE),
  202: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.GRADE),
  203: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.STAR),
  204: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.BREAK),
  205: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.INFO),
  209: 'HeroEmbattleView',
};
