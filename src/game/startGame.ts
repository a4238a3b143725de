/*
 * Prepares features and user, then waits for ENTER_GAME: the first such event builds GameMain and
 * puts it on the stage, and later ones log in again on the same object.
 */
import { EventMgr } from '../boot/EventMgr.ts';
import { MainEvent } from '../boot/MainEvent.ts';
import { GameData } from '../core/GameData.ts';
import type { Misspelt } from '../core/Feature.ts';
import { expectFeatures } from '../core/arrival.ts';
import { provideFeatures } from '../core/features.ts';
import { newUser } from '../core/user.ts';
import { stage } from '../engine/display/Stage.ts';
import '../ui/skinClasses.ts';
import * as features from './firstFeatures.ts';
export { fetchAhead } from './firstFiles.ts';
import { GameMain } from './GameMain.ts';

/** Makes the game ready for the player's first tap on the login button. */
export function startGame(): void {
  // A check at compile time only. While Misspelt is never, the features need only be an object;
  // otherwise they must fit Misspelt, and the build stops if they don't.
  provideFeatures(features satisfies [Misspelt] extends [never] ? object : Misspelt);
  expectFeatures();
  newUser();
  EventMgr.inst.on(MainEvent.ENTER_GAME, () => {
    // The stored GameMain doubles as the mark that the game already runs, which keeps a second
    // login from adding another one.
    if (GameData.gameMain) GameData.gameMain.relogin();
    else runGame();
  });
}

/**
 * Expects that no GameMain exists yet: it doesn't check, and would replace the stored one while
 * the old one stayed on the stage.
 */
export function runGame(): void {
  GameData.gameMain = new GameMain();
  stage.addChild(GameData.gameMain);
}
