import { afterEach, vi } from 'vitest';
import { reset } from './testing.ts';

// Loaded by the test runner before each file: the test files of a process share one engine.
afterEach(() => {
  vi.restoreAllMocks();
  reset();
});
