/*
 * Photographs one gallery page at several moments and lays the pictures out in one PNG. The page
 * opens at the first moment, and from there `play` moves it on by the difference to the next.
 */
import { serve } from '../standin/serve.ts';
import { Browser } from './Browser.ts';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { writeFileSync } from 'node:fs';
// page, query, out, moments...
const [pageName, query, out, size, ...moments] = process.argv.slice(2);
const [w, h] = size.split('x').map(Number);
const served = await serve();
const browser = await Browser.start();
const { page, errors } = await browser.open(`${served.url}/gallery.html?page=${pageName}&${query}&at=${moments[0]}`, { width: w, height: h });
// A page that isn't ready within a minute is reported and photographed all the same.
await page.waitForFunction('globalThis.ready === true', undefined, { timeout: 60000 }).catch(() => console.log('never ready'));
const shots = [];
let last = Number(moments[0]);
for (const m of moments) {
  // Moments should rise: 0, 500 and 1200 play 0, 500 and 700 ms, while a step back plays nothing.
  const step = Number(m) - last; last = Number(m);
  if (step > 0) await page.evaluate((ms) => (globalThis as any).play(ms), step);
  shots.push(await page.screenshot());
}
const scale = moments.length > 1 ? 0.5 : 1;
/**
 * Six moments make 4 columns and 2 rows, at half size.
 */
const cols = Math.min(4, moments.length);
const rows = Math.ceil(moments.length / cols);
const canvas = createCanvas(w * scale * cols, h * scale * rows);
const c = canvas.getContext('2d');
for (const [i, s] of shots.entries()) c.drawImage(await loadImage(s), (i % cols) * w * scale, Math.floor(i / cols) * h * scale, w * scale, h * scale);
writeFileSync(out, canvas.toBuffer('image/png'));
for (const e of new Set(errors)) console.log('ERR', e.slice(0, 600));
await browser.close(); await served.close(); process.exit(0);
