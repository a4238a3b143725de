export const views = {
  BuildPlanChooseView: () => import('./BuildPlanChooseView.ts'),
};
