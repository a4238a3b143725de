import { build, type Rolldown } from 'vite';

/** Where the builds lie that the journeys play: modules one by one would take the browser twice as long. */
export const CLIENT = '.cache/journeys/client';
export const GALLERY = '.cache/journeys/gallery';

const buildInto = (outDir: string, rolldownOptions: Rolldown.InputOptions & { output?: Rolldown.OutputOptions }) =>
  build({ logLevel: 'error', build: { outDir, emptyOutDir: true, rolldownOptions } });

/** The production build, with a door for who looks into the running game. */
export const buildClient = () => buildInto(CLIENT, {
  input: ['index.html', 'e2e/door.ts'],
  output: { entryFileNames: ({ name }) => (name === 'door' ? 'door.js' : 'assets/[name]-[hash].js') },
});

/** Before the journeys. */
export default async function buildAll() {
  await buildClient();
  await buildInto(GALLERY, { input: 'gallery.html' });
}
