import { build } from 'esbuild';
import { Browser } from './Browser.ts';
import { savePhoto } from './pack/webp.ts';

/**
 * npm run events -- carnival wheel die_1: photographs an event's scene, or a piece of a game.
 * With "draft" first: small and coarse, to shots/events.
 */
const orders = process.argv.slice(2);
const isDraft = orders[0] === 'draft';
const { outputFiles } = await build({ entryPoints: ['tools/studio/events/page.ts'], bundle: true, format: 'iife', write: false, target: 'es2022', logLevel: 'error' });
const browser = await Browser.start();
const { page, errors } = await browser.open('about:blank');
await page.addScriptTag({ content: outputFiles[0].text });
const pieces = await page.evaluate<string[]>('events.names');
for (const order of isDraft ? orders.slice(1) : orders) {
  const wished = pieces.filter((name) => name.startsWith(order));
  const started = Date.now();
  for (const name of wished.length ? wished : [order]) {
    const isPiece = pieces.includes(name);
    const picture = await page.evaluate<string>(`events.${isPiece ? 'take' : 'banner'}(${JSON.stringify(name)}, ${isDraft ? Number(process.env.SAMPLES ?? 8) : isPiece ? 32 : 40}, ${isDraft ? Number(process.env.SIZE ?? 0.6) : 1})`);
    await savePhoto(`${isDraft ? 'shots/events' : 'resource/photos/events'}/ev_${name}_${isPiece ? 'png' : 'jpg'}.webp`, picture, isPiece ? 'still' : 'place');
  }
  console.log(order, Date.now() - started, 'ms');
}
await browser.close();
for (const error of errors) console.error(error);
process.exit(errors.length ? 1 : 0);
