import { services } from '../../core/services.ts';
import { openView, openViews, openViewWithin } from '../../core/views.ts';
import { App } from '../../framework/App.ts';
import { keepPicture } from '../../framework/views/wholeViews.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { detach } from '../GameViewStrategy.ts';
import { GameScene, UPPER_LAYERS } from './GameScene.ts';

/** Clouds cover the screen by then. */
const CLOUDED_MS = 800;

/** A battle that was fought elsewhere is played back. */
export class BattleScene extends GameScene {
  /** Takes away what the player saw before: it stays until the clouds have closed over it. */
  #uncover: (() => void) | undefined;

  override beforeEnter(): void {
    this.#uncover = keepPicture(App.StageUtils.getUIStage(), Layer.UI_Tips, 0);
  }

  protected enter() {
    const { UI, UI_Main, UI_Main_Pop, UI_Main_Top, UI_Popup_Top, UI_Guide } = Layer;
    detach(UI_Main, UI_Main_Pop, UI_Main_Top, UI_Popup_Top, UI_Guide, UI);
    openViewWithin(CLOUDED_MS, 'CloudView');
    this.afterTime(CLOUDED_MS, () => {
      this.#uncover?.();
      services.battle.clearBattle(true);
      services.world.reportMode = true;
      void openViews('ReportPlayerView', 'BottomNavigateView');
      // the battle doesn't wait for its code
      void openView('ChatMainView');
      this.listenForTouch();
      this.playFightMusic();
    });
  }

  protected leave() {
    this.#uncover?.();
    this.closeAll();
    services.world.reportMode = false;
    services.battle.isPaused = false;
    detach(...UPPER_LAYERS);
  }
}
