import { createHash } from 'node:crypto';
import { existsSync, rmSync } from 'node:fs';
import { openStudio } from './openStudio.ts';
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

const studio = await openStudio('goods');

const orders = await readOrders(await studio.read('names'));
const taken = existsSync(LIST) ? readTaken() : {};
for (const key of Object.keys(taken)) {
  if (orders.has(key)) continue;
  rmSync(`${FOLDER}/${key}.webp`, { force: true });
  delete taken[key];
}
for (const [key, order] of orders) {
  const mark = createHash('sha1').update(JSON.stringify(order)).digest('hex').slice(0, 8);
  if (again.length ? !again.some((start) => key.startsWith(start)) : taken[key] === mark) continue;
  const picture = await studio.call('take', order satisfies Order);
  await savePhoto(`${FOLDER}/${key}.webp`, picture);
  taken[key] = mark;
}
const sorted = Object.fromEntries(Object.entries(taken).sort(([a], [b]) => a.localeCompare(b, 'en', { numeric: true })));
writeWhole(LIST, `${JSON.stringify(sorted, null, 1)}\n`);
await studio.close();
