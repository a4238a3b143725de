// npm test: types, lint, tests in Node, the production build, journeys in a real browser.
import { installChromium, installPackages, run } from './setup.mjs';

installPackages();
installChromium();
const steps = [
  ['resource pack', 'node', 'tools/run.mjs', 'tools/pack.ts'],
  ['types', 'npx', 'tsc', '--noEmit'],
  ['lint', 'npx', 'oxlint', '--deny-warnings'],
  ['tests', 'npx', 'vitest', 'run'],
  ['build', 'npx', 'vite', 'build', '--logLevel', 'warn'],
  ['browser', 'npx', 'vitest', 'run', '--config', 'e2e/vitest.config.ts'],
];
for (const [name, command, ...args] of steps) {
  const start = Date.now();
  console.log(`\n== ${name}`);
  run(command, args);
  console.log(`== ${name}: ${((Date.now() - start) / 1000).toFixed(1)} s`);
}
