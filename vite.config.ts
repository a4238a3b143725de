import { defineConfig } from 'vitest/config';
import { typescript } from './tools/typescript.ts';

export default defineConfig({
  plugins: [typescript()],
  test: {
    include: ['{src,standin,tools}/**/*.test.ts'],
    environment: 'node',
    setupFiles: ['./src/engine/testSetup.ts'],
    // one process a core serves all files: PixiJS is imported once
    isolate: false,
    testTimeout: 10_000,
    // what a passing test writes is of no interest
    silent: 'passed-only',
  },
});
