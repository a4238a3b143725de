/*
 * Registers both carnivals by activity id, and their views as imports that load when called.
 */
import { NewivalConf } from './NewivalModel.ts';
import { SevenivalConf } from './SevenivalModel.ts';

export const activities = { 10006: SevenivalConf, 10054: NewivalConf };
export const views = {
  NewivalMainView: () => import('./NewivalMainView.ts'),
  SevenivalMainView: () => import('./SevenivalMainView.ts'),
};
