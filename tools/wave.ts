import { ReferenceWave } from '../src/battle/simulation/referenceWave.ts';

// Plays the reference wave without a screen and prints what came of it: npm run wave -- --seed 12345 [--tap]

const { argv } = process;
const seed = Number(argv[argv.indexOf('--seed') + 1]);
if (!argv.includes('--seed') || !Number.isInteger(seed)) {
  console.error('usage: npm run wave -- --seed <integer> [--tap]');
  process.exit(1);
}
console.log(JSON.stringify(new ReferenceWave().play(seed, { tap: argv.includes('--tap') })));
process.exit(0);
