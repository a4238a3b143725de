import { defineConfig } from 'vitest/config';
import { typescript } from './tools/typescript.ts';

export default defineConfig({
  plugins: [typescript()],
  test: {
    name: 'node',
    include: ['{src,standin,tools}/**/*.test.ts'],
    environment: 'node',
    setupFiles: ['./src/engine/testSetup.ts'],
    // one process a core serves all files: PixiJS is imported once
    isolate: false,
    // tests don't wait, but the machine may be busy
    testTimeout: 60_000,
    hookTimeout: 60_000,
    // what a passing test writes is of no interest
    silent: 'passed-only',
  },
});
