import { existsSync } from 'node:fs';
import { writeWhole } from './pack/files.ts';
import { camp } from './studio/sound/camp.ts';
import { fight } from './studio/sound/fight.ts';
import { finishMusic, finishSound, perform } from './studio/sound/mix.ts';
import { packOnce, packRound, packWave } from './studio/sound/mp3.ts';
import { noises } from './studio/sound/noises.ts';
import { Orchestra } from './studio/sound/Orchestra.ts';
import { fetchPackages } from './studio/sound/packages.ts';
import { signals } from './studio/sound/signals.ts';

/**
 * npm run sounds: plays the music and makes the sounds that aren't there yet.
 * npm run sounds -- camp win: those, anew.
 */
const FOLDER = 'resource/sounds/common';
const MUSIC_LOUDNESS = -20;
/** Of its loudest moment; what is heard most often is the quietest. */
const LOUDNESS: Record<string, number> = { click: -27, gun: -24, blast: -18, win: -16, lose: -18, prize: -19 };
const wished = process.argv.slice(2);
fetchPackages();
const orchestra = await Orchestra.open();

async function make(name: string, pack: () => Promise<Uint8Array>, form = 'mp3') {
  const file = `${FOLDER}/com_${name}.${form}`;
  if (wished.length ? !wished.includes(name) : existsSync(file)) return;
  const content = await pack();
  writeWhole(file, content);
  console.log(file, Math.round(content.length / 1000), 'kB');
}

await make('camp', async () => packRound(finishMusic(await perform(orchestra, camp), MUSIC_LOUDNESS), 40));
await make('fight', async () => packRound(finishMusic(await perform(orchestra, fight), MUSIC_LOUDNESS), 48));
for (const [name, piece] of Object.entries(signals)) {
  await make(name, async () => packOnce(finishSound(await perform(orchestra, piece), LOUDNESS[name]), 64));
}
for (const [name, noise] of Object.entries(noises)) {
  // what answers a tap or a shot must come at once
  if (name === 'blast') await make(name, async () => packOnce(finishSound(noise(), LOUDNESS[name]), 64));
  else await make(name, async () => packWave(finishSound(noise(), LOUDNESS[name])), 'wav');
}
