import { EventMgr } from '../boot/EventMgr.ts';
import { page } from '../boot/HostPage.ts';
import { loadFont } from '../engine/text/fonts.ts';

const SCENE_SHOWS_MS = 500;
const { body } = document;
const loading = document.querySelector<HTMLElement>('#loading')!;

export function setloadtxt(text: string) {
  loading.querySelector('span')!.textContent = text;
}

/** Says why there is no game, to players and to whom it concerns. */
export function giveUp(reasons: string[]) {
  for (const reason of reasons) console.error(reason);
  setloadtxt(['游戏暂时无法启动', ...reasons].join('\n'));
  loading.querySelector('i')?.remove();
  loading.style.bottom = '24%';
  // what goes on behind it says nothing more
  delete page.setloadtxt;
  delete page.removeLoading;
}

/** The login screen takes its place. How long players wait for it is measured. */
export function hideLoading() {
  performance.mark('login ready');
  loading.hidden = true;
  delete body.dataset.playing;
  requestAnimationFrame(() => performance.mark('first screen'));
}

EventMgr.inst.on('DATA_LOAD_COMPLETE', () => performance.mark('first scene'));

// the login's artwork makes room when the first scene covers it, until the next login screen
EventMgr.inst.on('LOGIN_EVENT_LOGIN_END', () => {
  setTimeout(() => {
    body.dataset.playing = 'true';
    void loadFont('bold');
  }, SCENE_SHOWS_MS);
});
