/*
 * Sets up the browser tests: `client.ts` builds what they play once before they start, and the
 * time limits allow for whole journeys.
 */
import { defineConfig } from 'vitest/config';
import { typescript } from '../tools/typescript.ts';

export default defineConfig({
  plugins: [typescript()],
  test: {
    name: 'browser',
    root: import.meta.dirname,
    globalSetup: './client.ts',
    include: ['*.test.ts'],
    testTimeout: 180_000,
    hookTimeout: 60_000,
    // pages that draw in software
    maxConcurrency: 3,
    expect: { poll: { timeout: 20_000 } },
  },
});
