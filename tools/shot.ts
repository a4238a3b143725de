import { existsSync, mkdirSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { serve } from '../standin/serve.ts';
import { Browser, PHONE } from './Browser.ts';
import { enterGame } from './enterGame.ts';

/**
 * npm run shot -- <what> [720x1560] [query]: writes shots/<what>.png. What: a page of the gallery,
 * which says with `globalThis.ready = true` that it is all there; or, for a new player in the game,
 * `game` (the first scene), the number of a route, or the name of a view in `src/game/views.ts`.
 */
const SETTLED_MS = 1500;
const [name, size, query = ''] = process.argv.slice(2);
if (!name) {
  console.error('Which page? npm run shot -- buttons');
  process.exit(1);
}
const [width = PHONE.width, height = PHONE.height] = size?.split('x').map(Number) ?? [];
const served = await serve();
const browser = await Browser.start();
try {
  const isGallery = existsSync(`src/gallery/pages/${name}.ts`);
  const address = isGallery ? `${served.url}/gallery.html?page=${name}&${query}` : 'about:blank';
  const { page, errors } = await browser.open(address, { width, height });
  if (isGallery) {
    await page.waitForFunction('globalThis.ready === true', undefined, { timeout: 60_000 }).catch(() => {
      console.error('The page never said that it is ready.');
    });
  } else {
    await enterGame(page, served.url);
    await open(page, name);
  }
  mkdirSync('shots', { recursive: true });
  await page.screenshot({ path: `shots/${name}.png` });
  console.log(`shots/${name}.png`);
  for (const error of errors) console.error(error);
} finally {
  await browser.close();
  await served.close();
}

/** Opens a place or a view in the running game, and lets it settle. */
async function open(page: Page, place: string) {
  const [file, operation] = Number(place) ? ['route', 'route'] : ['views', 'openView'];
  if (place !== 'game') {
    const isKnown = await page.evaluate(async ([module, name, id]) => {
      const exports = await import(/* @vite-ignore */ module);
      await exports[name](Number(id) || id);
      return !exports.viewOf || exports.viewOf(id) !== undefined;
    }, [`/src/core/${file}.ts`, operation, place]);
    if (!isKnown) console.error(`There is no page "${place}" in the gallery, and no such view in the game.`);
  }
  await page.waitForTimeout(SETTLED_MS);
}
