import { services } from '../../core/services.ts';
import { openViews } from '../../core/views.ts';
import { App } from '../../framework/App.ts';
import { keepScreen } from '../../ui/screen/keepScreen.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { detach } from '../GameViewStrategy.ts';
import { GameScene, UPPER_LAYERS } from './GameScene.ts';

/** A battle that was fought elsewhere is played back. */
export class BattleScene extends GameScene {
  override beforeEnter(): void {
    this.keepSight();
  }

  protected enter() {
    const { UI, UI_Main, UI_Main_Pop, UI_Main_Top, UI_Popup_Top, UI_Guide } = Layer;
    detach(UI_Main, UI_Main_Pop, UI_Main_Top, UI_Popup_Top, UI_Guide, UI);
    this.showClouds(() => {
      services.battle.clearBattle(true);
      services.world.reportMode = true;
      void openViews('ReportPlayerView', 'BottomNavigateView');
      // the battle doesn't wait for its code
      void openViews('ChatMainView');
      this.listenForTouch();
      this.playFightMusic();
    });
  }

  protected leave() {
    // the next scene's views come a frame later: nobody sees the empty screen
    void App.TimerMgr.nextFrame().then(keepScreen());
    this.closeAll();
    services.world.reportMode = false;
    services.battle.isPaused = false;
    detach(...UPPER_LAYERS);
  }
}
