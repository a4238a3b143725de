import { openStudio } from './openStudio.ts';
import { savePhoto } from './pack/webp.ts';

/**
 * npm run events -- carnival wheel die_1: photographs an event's scene, or a piece of a game.
 * With "draft" first: small and coarse, to shots/events.
 */
const orders = process.argv.slice(2);
const isDraft = orders[0] === 'draft';
const studio = await openStudio('events');
const keys = await studio.read<Record<string, string>>('keys');
const pieces = Object.keys(keys);
for (const order of isDraft ? orders.slice(1) : orders) {
  const wished = pieces.filter((name) => name.startsWith(order));
  const started = Date.now();
  for (const name of wished.length ? wished : [order]) {
    const isPiece = name in keys;
    const picture = await studio.call(isPiece ? 'take' : 'banner', name, isDraft ? 8 : isPiece ? 32 : 40, isDraft ? 0.6 : 1);
    await savePhoto(`${isDraft ? 'shots/events' : 'resource/photos/events'}/${isPiece ? `${keys[name]}_png` : `ev_${name}_jpg`}.webp`, picture, isPiece ? 'building' : 'place');
  }
  console.log(order, Date.now() - started, 'ms');
}
await studio.close();
