/*
 * Opens the standing views of the base on entering, and on leaving takes away only the head view
 * and the upper layers, so that the rest can be shown again without being made anew.
 */
import { GameUtils } from '../../core/GameUtils.ts';
import { services } from '../../core/services.ts';
import { closeView, openViews } from '../../core/views.ts';
import { whenHere } from '../../engine/state.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { detach } from '../GameViewStrategy.ts';
import { GameScene, UPPER_LAYERS } from './GameScene.ts';

/** The map of the player's base. */
export class HomeScene extends GameScene {
  protected enter() {
    // over the others: many events cover all the base
    void openViews('HomeBaseView', 'BottomNavigateView', 'HomeTopView', 'ChatMiniComponent', 'HomeHeadView');
    // Five ticks later, so the battlefield fills the screen until the base is there.
    this.later(() => closeView('BattleView'));
    this.listenForTouch();
    void whenHere(() => services.guide.checkOpenGuide());
    services.open.checkOpenPop();
    void whenHere(() => services.notice.isPlayEnd());
    this.playBgMusic();
  }

  protected leave() {
    closeView('HomeHeadView');
    GameUtils.clearLayerChildren(Layer.UI_Main);
    detach(...UPPER_LAYERS);
  }
}
