import { EventMgr } from '../boot/EventMgr.ts';
import { loadFont } from '../engine/text/fonts.ts';
import { fetchGameAhead } from './gameScripts.ts';

const SCENE_SHOWS_MS = 500;
const { body } = document;
const loading = document.querySelector<HTMLElement>('#loading')!;

export function setloadtxt(text: string) {
  loading.querySelector('span')!.textContent = text;
}

/** The login screen takes its place. How long players wait for it is measured. */
export function hideLoading() {
  performance.mark('login ready');
  loading.hidden = true;
  delete body.dataset.playing;
  requestAnimationFrame(() => {
    performance.mark('first screen');
    setTimeout(fetchGameAhead);
  });
}

EventMgr.inst.on('DATA_LOAD_COMPLETE', () => performance.mark('first scene'));

// the login's artwork makes room when the first scene covers it, until the next login screen
EventMgr.inst.on('LOGIN_EVENT_LOGIN_END', () => {
  setTimeout(() => {
    body.dataset.playing = 'true';
    void loadFont('bold');
  }, SCENE_SHOWS_MS);
});
