import { StoryMgr } from './StoryMgr.ts';

export const offers = {
  story: () => StoryMgr.getInst(),
};
export const views = {
  StoryView: () => import('./StoryView.ts'),
};
