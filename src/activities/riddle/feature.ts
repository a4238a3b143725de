import { RiddleConf } from './RiddleModel.ts';
import { RiddleViewModel } from './RiddleViewModel.ts';

export const activities = { 10041: RiddleConf };
export const offers = {
  riddle: () => RiddleViewModel.getInst(),
};
export const views = {
  RiddleMainView: () => import('./RiddleMainView.ts'),
};
