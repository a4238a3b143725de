import { stage } from '../../src/engine/display/Stage.ts';
import { startEngine } from '../../src/engine/start.ts';
import { loadFont } from '../../src/engine/text/fonts.ts';
import { EventMgr } from '../../src/boot/EventMgr.ts';
import { page } from '../../src/boot/HostPage.ts';
import { Main } from '../../src/boot/Main.ts';
import { enterHost } from './hosts.ts';

// The script of the host page in a plain browser. Its address chooses what it plays:
// `?host=wxgame` another host, `?player=anna` another player than the one of this browser.

const PLAYER_KEY = 'player';

/** Everybody who opens the page is a player of their own, and the same one next time. */
function playerOfThisBrowser() {
  const known = localStorage.getItem(PLAYER_KEY) ?? `p${Date.now().toString(36)}`;
  localStorage.setItem(PLAYER_KEY, known);
  return known;
}

/** The game's own scripts are a second download, while the loading bar moves. */
page.gameStar = (progress, progressOwner, complete, completeOwner) => {
  progress.call(progressOwner, 0, 1);
  import('../../src/game/startGame.ts').then(
    ({ startGame }) => {
      startGame();
      progress.call(progressOwner, 1, 1);
      complete.call(completeOwner);
    },
    (error) => {
      console.error(error);
      document.body.dataset.broken = 'true';
    },
  );
};

// while the player reads the login screen they come already, and wait for the tap
const { removeLoading } = page;
let ahead: Promise<void> | undefined;
page.removeLoading = () => {
  removeLoading?.();
  // the login screen itself comes first
  requestAnimationFrame(() => setTimeout(() => {
    ahead ??= import('../../src/game/startGame.ts').then(({ fetchAhead }) => fetchAhead()).catch(() => {});
    void loadFont('text');
  }));
};

// how long players wait for it is measured
EventMgr.inst.on('DATA_LOAD_COMPLETE', () => performance.mark('first scene'));

const SCENE_SHOWS_MS = 500;
// the login's artwork makes room when the first scene covers it, until `removeLoading` tells of the next login screen
EventMgr.inst.on('LOGIN_EVENT_LOGIN_END', () => {
  setTimeout(() => {
    document.body.dataset.playing = 'true';
    void loadFont('bold');
  }, SCENE_SHOWS_MS);
});

const address = new URLSearchParams(location.search);
enterHost(page, address.get('host') ?? '', address.get('player') ?? playerOfThisBrowser());
const started = startEngine(document.querySelector<HTMLElement>('#game')!);
stage.addChild(new Main());
await started;
