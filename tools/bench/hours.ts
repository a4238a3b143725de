import { serve } from '../../standin/serve.ts';
import { Browser, COARSE } from '../Browser.ts';
import type { Figure } from '../bench.ts';
import { buildDist } from '../dist.ts';
import { enterGame } from '../enterGame.ts';
import { dataOf, sumOf } from './heap.ts';

const CLIENT = '.cache/hours';
const MINUTE_MS = 60_000;
/** Few frames, and few of them drawn, for the sake of many hours. */
const FRAME_MS = 50;
const STEP_MS = 1000;
const DRAWN_STEPS = 5;
const HOURS = 4;
const MEASURED_MINUTES = 30;
/** From one look into some windows to the next. */
const VISIT_MINUTES = 10;
/** What systems lead to: heroes, growth, bag, shops, arena, legion, activities ... */
const PLACES = [201, 1101, 2601, 3001, 901, 701, 5601, 5603, 206, 3902, 4801, 101, 110, 20002, 20006, 20016, 20022, 20023, 20027, 7101];
/** How many classes are named: those that have grown the most since the first hour. */
const NAMED = 12;

/** What hours of idle battle leave on the heap, in which the player opens windows now and then: half an hour of this machine. */
export async function* measure(): AsyncIterable<Figure> {
  // with the names of its classes
  await buildDist(CLIENT, {
    input: ['index.html', 'e2e/door.ts'],
    output: { minify: false, entryFileNames: ({ name }) => (name === 'door' ? 'door.js' : 'assets/[name]-[hash].js') },
  });
  const served = await serve({ built: CLIENT });
  const browser = await Browser.start({ ...COARSE, restMs: 0 });
  try {
    const { page } = await browser.open('about:blank');
    page.on('pageerror', (error) => console.error(error));
    await enterGame(page, served.url, 'veteran&host=h5');
    await page.addScriptTag({ type: 'module', url: '/door.js' });
    await page.evaluate(`inside().then((game) => {
      Object.assign(globalThis, game);
      const { draw } = frameSteps;
      let steps = 0;
      frameSteps.draw = () => ++steps % ${DRAWN_STEPS} || draw();
      globalThis.pass = holdTime(${FRAME_MS});
    })`);
    const start = Date.now();
    let played = 0;
    // the server's clock goes with the player's
    served.world.clock = () => start + played;
    const play = async (ms: number) => {
      for (const end = played + ms; played < end; played += STEP_MS) await page.evaluate(`pass(${STEP_MS}, undefined, true)`);
    };
    let first: Map<string, number> | undefined;
    for (let minutes = 0; minutes < HOURS * 60;) {
      for (const place of PLACES) {
        await page.evaluate(`route(${place})`);
        await play(2 * STEP_MS);
        await page.evaluate('App.ViewMgr.closeAll()');
        await play(STEP_MS);
      }
      minutes += VISIT_MINUTES;
      await play(minutes * MINUTE_MS - played);
      if (minutes % MEASURED_MINUTES) continue;
      const data = await dataOf(page);
      yield { name: `data after ${minutes} minutes`, value: sumOf(data), unit: 'MB' };
      if (minutes === 60) first = data;
      if (minutes < HOURS * 60) continue;
      const grown = [...data].map(([name, size]) => ({ name: `  more of ${name}`, value: (size - (first?.get(name) ?? 0)) * 1000, unit: 'kB' }));
      yield* grown.sort((a, b) => b.value - a.value).slice(0, NAMED);
    }
  } finally {
    await browser.close();
    await served.close();
  }
}
