import type { Page } from 'playwright-core';
import { serve } from '../../standin/serve.ts';
import { Browser } from '../Browser.ts';
import type { Figure } from '../bench.ts';

const FEW_WAVES = 20;
const MANY_WAVES = 200;
const MODULE = '/src/gallery/measureBattle.ts';

/** A drawn battle of six against six, and what many waves leave behind. */
export async function measure(): Promise<Figure[]> {
  const served = await serve();
  const browser = await Browser.start();
  const open = async () => {
    const { page } = await browser.open(`${served.url}/gallery.html`);
    await page.waitForFunction('globalThis.ready === true');
    return page;
  };
  try {
    const full = await open();
    const [median, slow] = await full.evaluate<number[]>(`import('${MODULE}').then((m) => m.battleFrames())`);
    await full.close();
    const page = await open();
    await page.evaluate(`import('${MODULE}').then((m) => m.startWaves()).then((play) => { globalThis.play = play; })`);
    const before = await heapAfter(page, FEW_WAVES);
    const after = await heapAfter(page, MANY_WAVES);
    return [
      { name: 'script of a frame of a full battle, median', value: median, unit: 'ms' },
      { name: 'the same, 95th percentile', value: slow, unit: 'ms' },
      { name: `heap after ${FEW_WAVES} drawn waves`, value: before, unit: 'MB' },
      { name: `heap after ${MANY_WAVES}`, value: after, unit: 'MB' },
    ];
  } finally {
    await browser.close();
    await served.close();
  }
}

async function heapAfter(page: Page, waves: number) {
  await page.evaluate(`play(${waves})`);
  const session = await page.context().newCDPSession(page);
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  return usedSize / 2 ** 20;
}
