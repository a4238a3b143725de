import { defineConfig } from 'vitest/config';

/** What `npm test` runs: the tests in Node, then the journeys in a browser, counted together. */
export default defineConfig({
  test: {
    projects: ['vite.config.ts', 'e2e/vitest.config.ts'],
    silent: 'passed-only',
  },
});
