// what scenes consist of
export const views = {
  StatusBar: () => import('./scenes/StatusBar.ts'),
  StoryBattleView: () => import('./scenes/StoryBattleView.ts'),
};
