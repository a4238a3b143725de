import type { Page } from 'playwright-core';
import { serve } from '../../standin/serve.ts';
import { Browser, COARSE } from '../Browser.ts';
import type { Figure } from '../bench.ts';
import { dataOf, sumOf } from './heap.ts';

/** The same battle so often: a frame's shortest time is its own, what it took longer was other work of this machine. */
const PLAYS = 3;
const FEW_WAVES = 20;
const MANY_WAVES = 80;
const MODULE = '/src/gallery/measureBattle.ts';

/** A drawn battle of six against six, and what many waves leave behind. */
export async function* measure(): AsyncIterable<Figure> {
  const served = await serve();
  // only scripts are measured, and pixels cost time
  const browser = await Browser.start({ ...COARSE, restMs: 0 });
  const open = async () => {
    const { page } = await browser.open(`${served.url}/gallery.html`);
    await page.waitForFunction('globalThis.ready === true');
    return page;
  };
  try {
    const plays: number[][] = [];
    for (let i = 0; i < PLAYS; i++) {
      const full = await open();
      plays.push(await full.evaluate<number[]>(`import('${MODULE}').then((m) => m.battleFrames())`));
      await full.close();
    }
    const frames = plays[0].map((_, frame) => Math.min(...plays.map((times) => times[frame]))).sort((a, b) => a - b);
    const [median, slow] = [0.5, 0.95].map((share) => frames[Math.floor(frames.length * share)]);
    yield { name: 'script of a frame of a full battle, median', value: median, unit: 'ms' };
    yield { name: 'the same, 95th percentile', value: slow, unit: 'ms' };
    const page = await open();
    await page.evaluate(`import('${MODULE}').then((m) => m.startWaves()).then((play) => { globalThis.play = play; })`);
    yield { name: `data on the heap after ${FEW_WAVES} drawn waves`, value: await dataAfter(page, FEW_WAVES), unit: 'MB' };
    yield { name: `the same after ${MANY_WAVES}`, value: await dataAfter(page, MANY_WAVES), unit: 'MB' };
  } finally {
    await browser.close();
    await served.close();
  }
}

async function dataAfter(page: Page, waves: number) {
  await page.evaluate(`play(${waves})`);
  return sumOf(await dataOf(page));
}
