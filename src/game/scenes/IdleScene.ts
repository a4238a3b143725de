/*
 * Hands the one running battle between foreground and background as the player comes and goes.
 * Entering restores its speed, makes it the context of the floating texts and opens its views;
 * leaving undoes this, but neither ends the battle nor closes its view.
 */
import { battleSpeed } from '../../battle/simulation/battleSpeed.ts';
import { BattleState } from '../../battle/simulation/BattleMgr.ts';
import { GameUtils } from '../../core/GameUtils.ts';
import { services } from '../../core/services.ts';
import { closeView, openViews } from '../../core/views.ts';
import { whenHere } from '../../engine/state.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { detach } from '../GameViewStrategy.ts';
import { GameScene, UPPER_LAYERS } from './GameScene.ts';

/** The army fights by itself, wave after wave. */
export class IdleScene extends GameScene {
  protected enter() {
    this.#takeUpBattle();
    void openViews('BattleView', 'NewbieTaskbarView', 'BottomNavigateView', 'HomeTopView', 'ChatMiniComponent');
    this.later(() => closeView('HomeBaseView'));
    services.airdrop.isOpenView();
    this.listenForTouch();
    services.task.checkOpenNewbieTaskBar();
    void whenHere(() => services.guide.checkOpenGuide());
    services.open.checkOpenPop();
    void whenHere(() => services.notice.isPlayEnd());
    this.playFightMusic();
  }

  protected leave() {
    const { battle } = services;
    const { timeScale, otherTimeScale } = battleSpeed;
    // With `curTimeScale` 3 and `otherTimeScale` 1, leaving sets 1 and `#takeUpBattle` sets 3
    // again. `curTimeScale` itself isn't touched here, so the chosen speed outlasts the stay
    // elsewhere.
    if (timeScale !== otherTimeScale) battle.setBattleSpeed(otherTimeScale);
    battle.setBackGround(true);
    services.flutterText.context = undefined;
    closeView('AirdropView');
    closeView('NewbieTaskbarView');
    GameUtils.clearLayerChildren(Layer.UI_Main);
    detach(...UPPER_LAYERS);
  }

  #takeUpBattle() {
    const { battle } = services;
    const { curTimeScale, otherTimeScale } = battleSpeed;
    if (curTimeScale !== otherTimeScale) battle.setBattleSpeed(curTimeScale);
    battle.setBackGround(false);
    services.flutterText.context = battle;
    // Only a battle without a state starts loading; one that is under way goes on where it is.
    if (battle.getState() === BattleState.None) battle.setState(BattleState.LoadRes);
  }
}
