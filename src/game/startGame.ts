import { EventMgr } from '../boot/EventMgr.ts';
import { MainEvent } from '../boot/MainEvent.ts';
import { GameData } from '../core/GameData.ts';
import { provideServices } from '../core/services.ts';
import { newUser } from '../core/user.ts';
import { provideViews } from '../core/views.ts';
import { stage } from '../engine/display/Stage.ts';
import '../ui/skinClasses.ts';
import { GameMain } from './GameMain.ts';
import { serviceMakers } from './services.ts';
import { storeClasses } from './stores.ts';
import { viewLoaders } from './views.ts';

/** Makes the game ready for the player's first tap on the login button. */
export function startGame(): void {
  provideServices(serviceMakers);
  provideViews(viewLoaders);
  newUser(storeClasses);
  EventMgr.inst.on(MainEvent.ENTER_GAME, () => {
    if (GameData.gameMain) GameData.gameMain.relogin();
    else runGame();
  });
}

export function runGame(): void {
  GameData.gameMain = new GameMain();
  stage.addChild(GameData.gameMain);
}
