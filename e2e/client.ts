import { build } from 'vite';
import { buildDist } from '../tools/dist.ts';

/** Where the builds lie that the journeys play: modules one by one would take the browser twice as long. */
export const CLIENT = '.cache/journeys/client';
export const GALLERY = '.cache/journeys/gallery';

/** What players get, with a door for who looks into the running game. */
export const buildClient = (folder = CLIENT) => buildDist(folder, {
  input: ['index.html', 'e2e/door.ts'],
  output: { entryFileNames: ({ name }) => (name === 'door' ? 'door.js' : 'assets/[name]-[hash].js') },
});

/** Before the journeys. */
export default async function buildAll() {
  const rolldownOptions = { input: ['gallery.html', 'e2e/engine.ts'], output: { entryFileNames: '[name].js' } };
  const buildGallery = () => build({ logLevel: 'error', build: { outDir: GALLERY, emptyOutDir: true, rolldownOptions } });
  await Promise.all([buildClient(), buildGallery()]);
}
