import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { MatrixConf, MatrixPage } from './MatrixModel.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

export const activities = { 10039: MatrixConf };
export const offers = {
  matrix: () => MatrixViewModel.getInst(),
};
export const views = {
  MatrixBoxView: () => import('./MatrixBoxView.ts'),
  MatrixMainView: () => import('./MatrixMainView.ts'),
  MatrixRankView: () => import('./MatrixRankView.ts'),
  MatrixRewardView: () => import('./MatrixRewardView.ts'),
  MatrixSelectView: () => import('./MatrixSelectView.ts'),
};
export const routes: Routes = {
  6501: () => services.matrix.openView(),
  6503: () => services.matrix.openView(MatrixPage.MATRIX_PAGE3),
};
