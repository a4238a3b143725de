import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { tellUnbuilt } from '../../ui/Unbuilt.ts';

const matrixViewModel = { openView: tellUnbuilt };
const MatrixPage = { MATRIX_PAGE3: 2 };

export const offers = {
  matrix: () => matrixViewModel,
};
export const views = {
  MatrixSelectView: () => import('./MatrixSelectView.ts'),
};
export const routes: Routes = {
  6501: () => services.matrix.openView(),
  6503: () => services.matrix.openView(MatrixPage.MATRIX_PAGE3),
};
