import { StatusBar } from './scenes/StatusBar.ts';
import { StoryBattleView } from './scenes/StoryBattleView.ts';

// what scenes consist of
export const views = {
  StatusBar: () => ({ StatusBar }),
  StoryBattleView: () => ({ StoryBattleView }),
};
