import { page } from '../boot/HostPage.ts';
import { Main } from '../boot/Main.ts';
import { stage } from '../engine/display/Stage.ts';
import { host } from '../engine/host.ts';
import { startEngine } from '../engine/start.ts';
import { doubtsIn, missingIn } from './configuration.ts';
import { fetchGameAhead, gameStar } from './gameScripts.ts';
import { giveUp, hideLoading, setloadtxt } from './loadingScreen.ts';
import { watchVersion } from './newVersion.ts';

// The web page around the client. What `config.js` has put there before counts more.
page.gameStar ??= gameStar;
page.setloadtxt ??= setloadtxt;
const { removeLoading } = page;
page.removeLoading = () => {
  removeLoading?.();
  hideLoading();
  // the login screen itself comes first
  requestAnimationFrame(() => setTimeout(fetchGameAhead));
};

/** The client itself waits for ever. */
const HOST_TAKES_MS = 10_000;
const missing = missingIn(page._gameCfg_);
const doubts = doubtsIn(page._gameCfg_);
// `index.html` sees that nothing has started, and offers another try
if (!page._gameCfg_) console.error(...missing);
else if (missing.length) giveUp([...missing, ...doubts]);
else {
  // the scripts were only late
  page.offerRestart?.('');
  host.reload = () => page.restart?.();
  for (const line of doubts) console.warn(line);
  setTimeout(() => {
    if (!page.loginData) console.warn('The game waits for loginData: the host has not logged the player in yet');
  }, HOST_TAKES_MS);
  try {
    const started = startEngine(document.querySelector<HTMLElement>('#game')!);
    stage.addChild(new Main());
    watchVersion();
    await started;
  } catch (error) {
    giveUp([String(error)]);
  }
}
