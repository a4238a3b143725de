import { loadFont } from '../engine/text/fonts.ts';
import { startGame } from './startGame.ts';

// The game script: the host page loads it after the login tap, as a download of its own.
startGame();
void loadFont('game');
