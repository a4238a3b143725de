import { build } from 'vite';
import { serve } from '../../standin/serve.ts';
import { Browser } from '../Browser.ts';
import type { Figure } from '../bench.ts';

const ROUNDS = 5;

/** From opening the built page to the login screen, each time as a new visitor. */
export async function measure(): Promise<Figure[]> {
  await build({ logLevel: 'error' });
  const served = await serve({ built: true });
  const browser = await Browser.start();
  try {
    const times: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      const { page } = await browser.open(served.url);
      const mark = await page.waitForFunction(() => performance.getEntriesByName('first screen')[0]?.startTime);
      times.push((await mark.jsonValue()) as number);
      await page.context().close();
    }
    const median = times.toSorted((a, b) => a - b)[ROUNDS >> 1]!;
    return [{ name: 'page to login screen, cold cache', value: median, unit: 'ms' }];
  } finally {
    await browser.close();
    await served.close();
  }
}
