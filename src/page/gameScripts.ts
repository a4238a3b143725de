import { page } from '../boot/HostPage.ts';
import { loadFont } from '../engine/text/fonts.ts';

/** The game's own scripts are a second download, while the loading bar moves. */
export const gameStar: typeof page.gameStar = (progress, progressOwner, complete, completeOwner) => {
  progress.call(progressOwner, 0, 1);
  import('../game/startGame.ts').then(
    ({ startGame }) => {
      startGame();
      progress.call(progressOwner, 1, 1);
      complete.call(completeOwner);
    },
    (error) => {
      console.error(error);
      page.offerRestart?.();
    },
  );
};

let ahead: Promise<void> | undefined;

/** While the player reads the login screen they come already, and wait for the tap. */
export function fetchGameAhead() {
  ahead ??= import('../game/startGame.ts').then(({ fetchAhead }) => fetchAhead());
  void loadFont('text');
}
