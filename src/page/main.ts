import { page } from '../boot/HostPage.ts';
import { Main } from '../boot/Main.ts';
import { stage } from '../engine/display/Stage.ts';
import { startEngine } from '../engine/start.ts';
import { gameStar } from './gameScripts.ts';
import { hideLoading, setloadtxt } from './loadingScreen.ts';

// The web page around the client. What `config.js` has put there before counts more.
page.gameStar ??= gameStar;
page.setloadtxt ??= setloadtxt;
const { removeLoading } = page;
page.removeLoading = () => {
  removeLoading?.();
  hideLoading();
};

const started = startEngine(document.querySelector<HTMLElement>('#game')!);
stage.addChild(new Main());
await started;
