/*
 * Registers the dialog for loading on demand, and its name in `counters`.
 */
import type { ViewName } from '../../core/Feature.ts';

export const views = {
  BuildPlanChooseView: () => import('./BuildPlanChooseView.ts'),
};
export const counters: readonly ViewName[] = ['BuildPlanChooseView'];
