import { build } from 'vite';

/** Where the client lies that the journeys play. */
export const CLIENT = '.cache/journeys';

/** Before the journeys: the production build, with a door for the tests. */
export default async function buildClient() {
  await build({
    logLevel: 'error',
    build: {
      outDir: CLIENT,
      emptyOutDir: true,
      rolldownOptions: {
        input: ['index.html', 'e2e/door.ts'],
        output: { entryFileNames: ({ name }) => (name === 'door' ? 'door.js' : 'assets/[name]-[hash].js') },
      },
    },
  });
}
