import { setPriority } from 'node:os';
import type { Page } from 'playwright-core';
import { drawOnDemand } from './heldGame.ts';

/** How long a finger stays on the glass. */
const TOUCH_MS = 60;
const FIRST = -15;

/** The running game as it is on a phone: its time goes by itself, and waits for nobody. It is played as a held one is. */
export async function liveGame(page: Page) {
  const look = await drawOnDemand(page);
  const line = await page.context().newCDPSession(page);
  return {
    look,
    pass: (ms: number) => page.waitForTimeout(ms),
    /** The next finger doesn't wait until the page has answered. */
    tap(x: number, y: number, ms: number) {
      const touch = (type: 'touchStart' | 'touchEnd', touchPoints: { x: number; y: number }[]) =>
        void line.send('Input.dispatchTouchEvent', { type, touchPoints }).catch(() => {});
      touch('touchStart', [{ x, y }]);
      setTimeout(touch, Math.min(TOUCH_MS, ms / 2), 'touchEnd', []);
    },
  };
}

/** A player's phone does nothing else: the game and its servers go before other work on this machine. */
export async function goFirst(page: Page) {
  const line = await page.context().browser()!.newBrowserCDPSession();
  const { processInfo } = await line.send('SystemInfo.getProcessInfo');
  try {
    for (const { id } of [{ id: process.pid }, ...processInfo]) setPriority(id, FIRST);
  } catch {
    console.log('Not allowed to go before other work: on a busy machine the game may stutter.');
  }
}
