import { serve } from '../../standin/serve.ts';
import { Browser } from '../Browser.ts';
import type { Figure } from '../bench.ts';

/** The engine in a real browser, which draws in software. */
export async function measure(): Promise<Figure[]> {
  const served = await serve();
  const browser = await Browser.start();
  try {
    const { page } = await browser.open(`${served.url}/gallery.html`);
    await page.waitForFunction('globalThis.ready === true');
    const run = (name: string) => page.evaluate<number>(`import('/src/gallery/measure.ts').then((m) => m.${name}())`);
    return [
      { name: 'script of an idle frame, 500 buttons', value: await run('idleFrame'), unit: 'ms' },
      { name: 'script of a frame scrolling 10,000 rows', value: await run('scrollFrame'), unit: 'ms' },
      { name: 'textures left by 2000 changes of a text', value: await run('textTextures'), unit: '' },
    ];
  } finally {
    await browser.close();
    await served.close();
  }
}
