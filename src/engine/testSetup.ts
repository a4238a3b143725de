import { afterEach, vi } from 'vitest';
import { reset } from './testing.ts';

// Loaded by the test runner before each file: the test files of a process share one engine.

/** Errors that a test has let through to the console: whoever expects one mocks `console.error`. */
const told: unknown[][] = [];
const { error } = console;
console.error = (...what: unknown[]) => {
  told.push(what);
  error(...what);
};

afterEach(() => {
  vi.restoreAllMocks();
  reset();
  const [first] = told.splice(0);
  if (first) throw new Error(`The console tells of an error: ${first.map(String).join(' ')}`, { cause: first.at(-1) });
});
