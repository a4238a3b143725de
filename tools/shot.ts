import { mkdirSync } from 'node:fs';
import { serve } from '../standin/serve.ts';
import { Browser, PHONE } from './Browser.ts';

/**
 * npm run shot -- <gallery page> [720x1560] [query]: writes shots/<page>.png.
 * The page says with `globalThis.ready = true` that it is all there.
 */
const [name, size, query = ''] = process.argv.slice(2);
if (!name) {
  console.error('Which page? npm run shot -- buttons');
  process.exit(1);
}
const [width = PHONE.width, height = PHONE.height] = size?.split('x').map(Number) ?? [];
const served = await serve();
const browser = await Browser.start();
try {
  const { page, errors } = await browser.open(`${served.url}/gallery.html?page=${name}&${query}`, { width, height });
  await page.waitForFunction('globalThis.ready === true', undefined, { timeout: 30_000 }).catch(() => {
    console.error('The page never said that it is ready.');
  });
  mkdirSync('shots', { recursive: true });
  await page.screenshot({ path: `shots/${name}.png` });
  console.log(`shots/${name}.png`);
  for (const error of errors) console.error(error);
} finally {
  await browser.close();
  await served.close();
}
