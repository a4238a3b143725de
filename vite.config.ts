import { defineConfig } from 'vitest/config';
import { typescript } from './tools/typescript.ts';
import { withoutSpares } from './tools/withoutSpares.ts';

const LOST = 100;

/** What the server refuses needs no catch, here as in the game: but then a test has told it to (`world.faults`). */
export function onUnhandledError(error: object): boolean {
  const { state, body } = error as { state?: number; body?: { isMeant?: boolean } };
  return state !== LOST && !body?.isMeant;
}

export default defineConfig({
  plugins: [typescript(), withoutSpares()],
  // the page may lie in any folder of a server
  base: './',
  build: {
    // scripts find each other through a list in the page: a change renames those that it touches, and players keep the others
    chunkImportMap: true,
    // what comes first is one large file: who keeps it small is `npm run pack`
    chunkSizeWarningLimit: Infinity,
    // a phone's line answers a few large files sooner than many small ones: what the page needs, what the first scene
    // needs, and what most windows are made of
    rolldownOptions: {
      output: {
        // the page knows by it which scripts have come whole
        postFooter: '//whole',
        codeSplitting: {
          groups: [
            { name: 'login', tags: ['$initial'], priority: 2 },
            // what events are made of comes with the first one
            { name: 'events', test: /src[\\/]ui[\\/]events[\\/]/, priority: 1 },
            { name: 'game', test: /src[\\/]game[\\/]startGame/, priority: 2 },
            { name: 'features', test: /src[\\/]game[\\/]features/, priority: 1 },
            { name: 'kit', test: /src[\\/](engine|framework|core|ui)[\\/]/ },
          ],
        },
      },
    },
  },
  test: {
    name: 'node',
    include: ['{src,standin,tools}/**/*.test.ts'],
    environment: 'node',
    globalSetup: './tools/packFirst.ts',
    setupFiles: ['./src/engine/testSetup.ts'],
    // one process a core serves all files: PixiJS and the game are imported once
    isolate: false,
    experimental: { fsModuleCache: true },
    onUnhandledError,
    // tests don't wait, but the machine may be busy, and some visit all windows
    testTimeout: 1_200_000,
    hookTimeout: 300_000,
    // what a passing test writes is of no interest
    silent: 'passed-only',
  },
});
