/*
 * Exposes the story manager's one instance and the story view through functions.
 */
import { StoryMgr } from './StoryMgr.ts';
import { StoryView } from './StoryView.ts';

export const offers = {
  story: () => StoryMgr.getInst(),
};
export const views = {
  StoryView: () => ({ StoryView }),
};
