import { BattleRaid } from '../../battle/presentation/stage/BattleRaid.ts';
import { services } from '../../core/services.ts';
import { closeView, openView, type ViewName } from '../../core/views.ts';
import { StoryState } from '../../guide/story/StoryState.ts';
import { detach } from '../GameViewStrategy.ts';
import { GameScene, UPPER_LAYERS } from './GameScene.ts';

const MAIN_SCREEN: readonly ViewName[] = [
  'BattleView', 'HomeBaseView', 'HomeTopView', 'ChatMiniComponent', 'NewbieTaskbarView', 'BottomNavigateView',
];

/** The stage isn't set yet. */
const COMES: readonly StoryState[] = [StoryState.LoadRes, StoryState.Init];

/** A battle that tells the story. */
export class StoryScene extends GameScene {
  override readonly holds = 'story';

  /** Nobody sees an empty land, or another one: it comes with who stands on it. */
  override beforeEnter(): void {
    if (!services.guide.isPlayStory) this.keepSight();
  }

  protected enter() {
    const { battle, story } = services;
    battle.clearBattle(false);
    // what lies there would fall on the next land
    BattleRaid.getInstance().clearDropEffect();
    services.flutterText.context = story;
    if (story.getState() === StoryState.None) story.setState(StoryState.LoadRes);
    // the story waits for both: each tries again until it is there
    void openView('StoryBattleView');
    void openView('StoryView');
    // the player still sees them, but no tap opens a window over the story
    for (const name of MAIN_SCREEN) closeView(name);
    this.#showStage();
    this.listenForTouch();
    this.playFightMusic();
  }

  #showStage() {
    if (COMES.includes(services.story.getState())) this.later(() => this.#showStage(), 1);
    else this.showSight();
  }

  protected leave() {
    services.flutterText.context = undefined;
    closeView('StoryView');
    closeView('StoryBattleView');
    detach(...UPPER_LAYERS);
  }
}
