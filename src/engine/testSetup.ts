import { format } from 'node:util';
import { afterEach, aroundEach, vi } from 'vitest';
import { codeSettled, reset, runTest, waitForCodeBy } from './testing.ts';

// Loaded by the test runner before each file.

/** Errors that a test has let through to the console: whoever expects one mocks `console.error`. */
const told: unknown[][] = [];
const { error } = console;
console.error = (...what: unknown[]) => {
  told.push(what);
  error(...what);
};

/** The game tells much of itself, which would hide why a test failed. */
const isMuted = !process.env.LOG;
if (isMuted) console.log = console.debug = () => {};

waitForCodeBy(vi.dynamicImportSettled);

aroundEach(runTest);

afterEach(async ({ task }) => {
  if (isMuted && task.result?.state === 'fail') console.warn('LOG=1 before the command shows all that was logged.');
  // a view whose code still comes would open in the next test, before that has skins
  await codeSettled();
  vi.restoreAllMocks();
  reset();
  const [first] = told.splice(0);
  if (first) throw new Error(`The console tells of an error: ${format(...first)}`, { cause: first.at(-1) });
});
