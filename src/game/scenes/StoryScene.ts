import { services } from '../../core/services.ts';
import { closeView, openViews, type ViewName } from '../../core/views.ts';
import { detach } from '../GameViewStrategy.ts';
import { GameScene, UPPER_LAYERS } from './GameScene.ts';

const StoryState = { None: 'storynone', LoadRes: 'storyloadRes' };
const MAIN_SCREEN: readonly ViewName[] = [
  'BattleView', 'HomeBaseView', 'HomeTopView', 'ChatMiniComponent', 'NewbieTaskbarView', 'BottomNavigateView',
];

/** A battle that tells the story. */
export class StoryScene extends GameScene {
  protected enter() {
    const { battle, story } = services;
    battle.clearBattle(false);
    services.flutterText.context = story;
    if (story.getState() === StoryState.None) story.setState(StoryState.LoadRes);
    void openViews('StoryBattleView', 'StoryView');
    this.later(() => {
      for (const name of MAIN_SCREEN) closeView(name);
    });
    this.listenForTouch();
    this.playFightMusic();
  }

  protected leave() {
    services.flutterText.context = undefined;
    closeView('StoryView');
    closeView('StoryBattleView');
    detach(...UPPER_LAYERS);
  }
}
