import type { Page } from 'playwright-core';
import type { World } from '../standin/game/World.ts';
import { requestsOf } from './untilQuiet.ts';

/** What a phone loads while nobody notices. */
const LOADS_MS = 10_000;
const FRAME_MS = 1000 / 30;

/**
 * Takes the running game's time into one's own hands, so that it plays as on a good phone, however busy this machine
 * is: `pass` lets so many milliseconds go by, undrawn, and `look` takes a picture.
 */
export async function holdGame(page: Page, world: World) {
  const loading = requestsOf(page);
  await page.addScriptTag({ type: 'module', url: '/door.js' });
  await page.evaluate(`inside().then(({ frameSteps, holdTime }) => {
    globalThis.draw = frameSteps.draw;
    frameSteps.draw = () => {};
    globalThis.pass = holdTime(${FRAME_MS});
  })`);
  const start = Date.now() - world.ahead;
  let passed = 0;
  return {
    async pass(ms: number) {
      await page.evaluate(`pass(${ms})`);
      passed += ms;
      // the server's clock goes with the player's
      world.ahead = passed - (Date.now() - start);
      for (const end = Date.now() + LOADS_MS; loading.size && Date.now() < end;) await page.waitForTimeout(10);
    },
    async look() {
      await page.evaluate('draw()');
      return page.screenshot({ type: 'jpeg', quality: 88 });
    },
  };
}
