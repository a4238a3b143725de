import type { Routes } from '../core/Feature.ts';
import { isInWindow } from '../core/attention.ts';
import { i18n } from '../core/i18n.ts';
import { SceneId } from '../core/kinds/SceneId.ts';
import { layerViews } from '../core/layerViews.ts';
import { services } from '../core/services.ts';
import { App } from '../framework/App.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { HomeViewModel } from './HomeViewModel.ts';
import { BottomNavigateView } from './BottomNavigateView.ts';
import { HomeBaseView } from './HomeBaseView.ts';
import { HomeHeadView } from './HomeHeadView.ts';
import { HomeTopView } from './HomeTopView.ts';

export const offers = { home: () => HomeViewModel.getInst() };
export const views = {
  BottomMoreView: () => import('./BottomMoreView.ts'),
  BottomNavigateView: () => ({ BottomNavigateView }),
  HomeBaseView: () => ({ HomeBaseView }),
  HomeHeadView: () => ({ HomeHeadView }),
  HomeTopView: () => ({ HomeTopView }),
};
export const routes: Routes = {
  103: goToIdleBattle,
  3704: () => services.home.openBase(),
};

function goToIdleBattle() {
  const scene = App.SceneMgr.getCurrScene();
  if (scene === SceneId.HOME) services.home.switchBaseIdle();
  // the window that leads there lies over it, or over a fight after which it goes on
  else if (isInWindow() && (scene === SceneId.IDLE || scene === SceneId.BATTLE)) layerViews.clearOtherLayers();
  else if (scene === SceneId.IDLE) ToastUtils.showTipsDownToUp(i18n(92));
}
