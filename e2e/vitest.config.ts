import { defineConfig } from 'vitest/config';
import { typescript } from '../tools/typescript.ts';

export default defineConfig({
  plugins: [typescript()],
  test: {
    name: 'browser',
    // after those in Node
    sequence: { groupOrder: 1 },
    root: import.meta.dirname,
    globalSetup: './client.ts',
    include: ['*.test.ts'],
    // journeys mostly wait for what they play: two at a time
    maxWorkers: 2,
    testTimeout: 180_000,
    hookTimeout: 60_000,
    expect: { poll: { timeout: 20_000 } },
  },
});
