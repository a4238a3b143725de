// npm test: types, lint, tests in Node, journeys through the production build in a real browser.
import { anyBrowser, installPackages, run } from './setup.mjs';

installPackages();
await anyBrowser();
const steps = [
  ['resource pack', 'node', 'tools/run.mjs', 'tools/pack.ts'],
  ['types', 'npx', 'tsc', '--noEmit'],
  ['lint', 'npx', 'oxlint', '--deny-warnings'],
  ['tests', 'npx', 'vitest', 'run', '--config', 'tools/allTests.ts'],
];
for (const [name, command, ...args] of steps) {
  console.log(`\n== ${name}`);
  run(command, args);
}
