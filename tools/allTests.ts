import { BaseSequencer, type TestSpecification } from 'vitest/node';
import { defineConfig } from 'vitest/config';
import { onUnhandledError } from '../vite.config.ts';

/** These take the longest, which a fresh clone can't know yet. They begin first, and the others fill what is left of the machine. */
const LONG = [/firstMinutes/, /standin.monkey/, /e2e/];

class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]) {
    const rest = await super.sort(files);
    const first = LONG.flatMap((name) => rest.filter(({ moduleId }) => name.test(moduleId)));
    return [...new Set([...first, ...rest])];
  }
}

/** What `npm test` runs: the tests in Node and the journeys in a browser, side by side and counted together. */
export default defineConfig({
  test: {
    projects: ['vite.config.ts', 'e2e/vitest.config.ts'],
    sequence: { sequencer: LongestFirst },
    silent: 'passed-only',
    onUnhandledError,
  },
});
