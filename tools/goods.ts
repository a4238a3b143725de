import { createHash } from 'node:crypto';
import { existsSync, rmSync } from 'node:fs';
import { build } from 'esbuild';
import { Browser } from './Browser.ts';
import { writeWhole } from './pack/files.ts';
import { savePhoto } from './pack/webp.ts';
import type { Order } from './studio/goods/page.ts';
import { LIST, readOrders, readTaken } from './studio/goods/orders.ts';

/**
 * npm run goods: photographs the items that have no picture yet, or whose line in resource/pictures changed.
 * npm run goods -- i1001 good_chest: those whose names begin so, anew.
 */
const FOLDER = 'resource/photos/goods';
const again = process.argv.slice(2);

const { outputFiles } = await build({ entryPoints: ['tools/studio/goods/page.ts'], bundle: true, format: 'iife', write: false, target: 'es2022', logLevel: 'error' });
const browser = await Browser.start();
const { page, errors } = await browser.open('about:blank');
await page.addScriptTag({ content: outputFiles[0].text });

const orders = await readOrders(await page.evaluate('goods.names'));
const taken = existsSync(LIST) ? readTaken() : {};
for (const key of Object.keys(taken)) {
  if (orders.has(key)) continue;
  rmSync(`${FOLDER}/${key}.webp`, { force: true });
  delete taken[key];
}
for (const [key, order] of orders) {
  const mark = createHash('sha1').update(JSON.stringify(order)).digest('hex').slice(0, 8);
  if (again.length ? !again.some((start) => key.startsWith(start)) : taken[key] === mark) continue;
  const picture = await page.evaluate<string>(`goods.take(${JSON.stringify(order satisfies Order)})`);
  await savePhoto(`${FOLDER}/${key}.webp`, picture);
  taken[key] = mark;
}
const sorted = Object.fromEntries(Object.entries(taken).sort(([a], [b]) => a.localeCompare(b, 'en', { numeric: true })));
writeWhole(LIST, `${JSON.stringify(sorted, null, 1)}\n`);
await browser.close();
for (const error of errors) console.error(error);
process.exit(errors.length ? 1 : 0);
