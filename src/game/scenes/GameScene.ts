import { CLOUDED_MS, openClouds } from '../../battle/presentation/stage/clouds.ts';
import { GameUtils } from '../../core/GameUtils.ts';
import { type MusicName, SoundConfig } from '../../core/sound/SoundConfig.ts';
import { dropWishes } from '../../core/views.ts';
import { TOUCH_BEGIN } from '../../engine/events.ts';
import { stage } from '../../engine/display/Stage.ts';
import { App } from '../../framework/App.ts';
import { BaseScene } from '../../framework/views/BaseScene.ts';
import { keepScreen } from '../../ui/screen/keepScreen.ts';
import { Layer } from '../../ui/views/Layer.ts';

export const UPPER_LAYERS = [
  Layer.UI_Main, Layer.UI_Main_Pop, Layer.UI_Main_Top, Layer.UI_Popup_Top, Layer.UI_Guide, Layer.UI_Tips,
];

const LATER = 5;

/** What the scenes share. Most leave their standing views open, so that the next one shows them again at once. */
export abstract class GameScene extends BaseScene {
  /** The stay in the scene; each has its own. */
  #stay: symbol | undefined;
  /** Both take away what the player saw before: the first for the stay that begins, the second for this one. */
  #uncoverNext: (() => void) | undefined;
  #uncover: (() => void) | undefined;

  override onEnter(): void {
    this.#stay = Symbol('stay');
    this.#uncover = this.#uncoverNext;
    this.#uncoverNext = undefined;
    GameUtils.adapterLayer();
    this.enter();
  }

  override onExit(): void {
    this.#stay = undefined;
    this.#uncover?.();
    dropWishes();
    this.leave();
  }

  protected abstract enter(): void;
  protected abstract leave(): void;

  /** For `beforeEnter`: what the player sees now stays until clouds have closed over it, or until `showSight`. */
  protected keepSight() {
    this.#uncoverNext = keepScreen();
  }

  /** For `enter`: they close over that, and then `action` runs. */
  protected showClouds(action?: () => void) {
    openClouds();
    this.afterTime(CLOUDED_MS, () => {
      this.showSight();
      action?.();
    });
  }

  /** The new scene is complete: what the player saw before goes. */
  protected showSight() {
    this.#uncover?.();
  }

  /** For `leave`: all views close. */
  protected closeAll() {
    super.onExit();
  }

  /** Runs a few ticks from now, when the new views are there, unless the scene is left before. */
  protected later(action: () => void, ticks = LATER) {
    const stay = this.#stay;
    void App.TimerMgr.nextFrame(ticks).then(() => {
      if (stay === this.#stay) action();
    });
  }

  /** As `later`, after a time. */
  protected afterTime(ms: number, action: () => void) {
    const stay = this.#stay;
    void App.TimerMgr.sleep(ms).then(() => {
      if (stay === this.#stay) action();
    });
  }

  /** The first touch lets the game make sound. */
  protected listenForTouch() {
    stage.remove(TOUCH_BEGIN, GameUtils.addClickEffect, GameUtils);
    stage.on(TOUCH_BEGIN, GameUtils.addClickEffect, GameUtils);
  }

  protected playFightMusic() {
    App.SoundMgr.playFightMusic(music('battleMusic'));
  }

  protected playBgMusic() {
    App.SoundMgr.playBgMusic(music('noBattleMusic'));
  }
}

const music = (name: MusicName) => SoundConfig.getMusic(name);
