import { closeView, openView } from './views.ts';

export const GameUtils = {
  /** Shows how the fight score changes. */
  doFlyScore() {
    closeView('AvatarScoreView');
    void openView('AvatarScoreView');
  },
};
