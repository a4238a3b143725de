import { tryHeroes } from '../src/battle/simulation/heroTrial.ts';
import { ReferenceWave } from '../src/battle/simulation/referenceWave.ts';
import { table } from '../standin/tables.ts';

// Plays the reference wave without a screen and prints what came of it, then what each hero of the tables does in
// thirty turns of his: npm run wave -- --seed 12345 [--tap]

const { argv } = process;
const seed = Number(argv[argv.indexOf('--seed') + 1]);
if (!argv.includes('--seed') || !Number.isInteger(seed)) {
  console.error('usage: npm run wave -- --seed <integer> [--tap]');
  process.exit(1);
}
console.log(JSON.stringify(new ReferenceWave().play(seed, { tap: argv.includes('--tap') })));
for (const [id, { turns, great, healed, effects }] of tryHeroes(table, seed)) {
  const seen = Object.entries(effects).map(([name, times]) => `${name} ${times}`);
  const said = [`${turns} turns`, `${great} great skills`, ...(healed === undefined ? [] : [`${healed} healed`]), ...seen];
  console.log(`${id} ${table('hero_base')[id].name}: ${said.join(', ')}`);
}
process.exit(0);
