import { EventMgr } from '../boot/EventMgr.ts';
import { MainEvent } from '../boot/MainEvent.ts';

// Only the page that `npm start` serves asks for this file: a published game has none of these names.
EventMgr.inst.on(MainEvent.ENTER_GAME, async () => {
  Object.assign(globalThis, await import('./inGame.ts'));
});
