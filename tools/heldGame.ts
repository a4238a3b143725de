import type { Page } from 'playwright-core';
import type { World } from '../standin/game/World.ts';
import { requestsOf } from './untilQuiet.ts';

/** What a phone loads while nobody notices. */
const LOADS_MS = 10_000;
const FRAME_MS = 1000 / 30;
/** What a frame asks has reached the server by then, and what that answers the game. */
const LINE_MS = 8;

/** The running game is drawn only for the pictures that are taken: in software that is most of the work. */
export async function drawOnDemand(page: Page) {
  await page.addScriptTag({ type: 'module', url: '/door.js' });
  await page.evaluate(`inside().then(({ frameSteps }) => {
    const { draw } = frameSteps;
    // what has come since the last frame gets its place first, as in every frame
    globalThis.draw = () => {
      for (let round = 0; round < 20 && frameSteps.layout(); round++);
      draw();
    };
    frameSteps.draw = () => {};
  })`);
  return async () => {
    await page.evaluate('draw()');
    return page.screenshot({ type: 'jpeg', quality: 88 });
  };
}

/**
 * Takes the running game's time into one's own hands, so that it plays as on a good phone, however busy this machine
 * is: `pass` lets so many milliseconds go by, undrawn, and `look` takes a picture.
 */
export async function holdGame(page: Page, world: World) {
  const loading = requestsOf(page);
  const look = await drawOnDemand(page);
  await page.evaluate(`inside().then(({ holdTime }) => void (globalThis.pass = holdTime(${FRAME_MS})))`);
  const start = Date.now();
  let passed = 0;
  /** Time passes in whole frames: what is left of one belongs to the next order. */
  let owed = 0;
  let replies: { at: number; send: () => void }[] = [];
  world.later = (ms, send) => void replies.push({ at: passed + ms, send });
  // the server's clock goes with the player's, and stands still between two orders
  world.clock = () => start + passed;
  return {
    async pass(ms: number) {
      owed += ms;
      while (owed >= FRAME_MS / 2) {
        // replies that are late come in their frame
        const isLate = world.faults.late > 0 || replies.length > 0;
        const frames = isLate ? 1 : Math.round(owed / FRAME_MS);
        owed -= frames * FRAME_MS;
        // before the frames: whatever they ask comes to a server whose clock isn't behind
        passed += frames * FRAME_MS;
        await page.evaluate(`pass(${(frames - 0.5) * FRAME_MS})`);
        if (!isLate) continue;
        await page.waitForTimeout(LINE_MS);
        const due = replies.filter(({ at }) => at <= passed);
        replies = replies.filter(({ at }) => at > passed);
        for (const { send } of due) send();
        if (due.length) await page.waitForTimeout(LINE_MS);
      }
      for (const end = Date.now() + LOADS_MS; loading.size && Date.now() < end;) await page.waitForTimeout(10);
    },
    /** Hours go by in long frames. */
    async leap(ms: number, step: number) {
      for (let left = ms; left > 0; left -= step) {
        passed += step;
        await page.evaluate(`pass(${step}, undefined, true, ${step})`);
        await page.waitForTimeout(LINE_MS);
      }
    },
    look,
    tap: (x: number, y: number) => page.touchscreen.tap(x, y),
  };
}
