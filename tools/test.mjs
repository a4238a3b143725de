// npm test: types, lint, the production build, tests in Node, journeys in a real browser.
import { anyBrowser, installPackages, run } from './setup.mjs';

installPackages();
await anyBrowser();
const steps = [
  ['resource pack', 'node', 'tools/run.mjs', 'tools/pack.ts'],
  ['types', 'npx', 'tsc', '--noEmit'],
  ['lint', 'npx', 'oxlint', '--deny-warnings'],
  ['build', 'npx', 'vite', 'build', '--logLevel', 'error'],
  ['tests', 'npx', 'vitest', 'run', '--config', 'tools/allTests.ts'],
];
for (const [name, command, ...args] of steps) {
  console.log(`\n== ${name}`);
  run(command, args);
}
