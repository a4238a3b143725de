import { readFileSync } from 'node:fs';
import { gzipSync } from 'fflate';
import { serve } from '../../standin/serve.ts';
import { Browser } from '../Browser.ts';
import type { Figure } from '../bench.ts';
import { buildDist } from '../dist.ts';
import { enterGame } from '../enterGame.ts';

const ROUNDS = 5;

const middle = (times: number[]) => times.toSorted((a, b) => a - b)[times.length >> 1];

/** The page with the scripts that it names: engine and login. In kB. */
function firstDownload() {
  const page = readFileSync('dist/index.html');
  const scripts = [...page.toString().matchAll(/"\.\/(assets\/[^"]+\.js)"/g)].map(([, url]) => readFileSync(`dist/${url}`));
  return [page, ...scripts].reduce((sum, file) => sum + gzipSync(file).length, 0) / 1000;
}

/**
 * From opening the built page to the login screen, and from there to the first scene, each time as a
 * new visitor: who has no role yet is logged in at once.
 */
export async function measure(): Promise<Figure[]> {
  const served = await serve({ built: await buildDist() });
  const browser = await Browser.start();
  try {
    const screens: number[] = [];
    const scenes: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      const { page } = await browser.open('about:blank');
      await enterGame(page, served.url);
      const [screen, scene] = await page.evaluate(() =>
        ['first screen', 'first scene'].map((name) => performance.getEntriesByName(name)[0].startTime));
      screens.push(screen);
      scenes.push(scene - screen);
      await page.context().close();
    }
    return [
      { name: 'first download, engine and login, compressed', value: firstDownload(), unit: 'kB' },
      { name: 'page to login screen, cold cache', value: middle(screens), unit: 'ms' },
      { name: 'login tap to first scene, cold cache', value: middle(scenes), unit: 'ms' },
    ];
  } finally {
    await browser.close();
    await served.close();
  }
}
