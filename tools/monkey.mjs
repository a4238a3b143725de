// npm run monkey -- --seed 5 --minutes 2 --about 10058: plays the real client at random against the stand-in servers.
import { parseArgs } from 'node:util';
import { run } from './setup.mjs';

const { values } = parseArgs({ options: { seed: { type: 'string' }, minutes: { type: 'string', default: '2' }, about: { type: 'string' } } });
const seed = Number(values.seed ?? Math.floor(Math.random() * 1000));
process.env.MONKEY = JSON.stringify({ seed, minutes: Number(values.minutes), about: values.about });
console.log(`seed ${seed}`);
run('npx', ['vitest', 'run', 'standin/monkey/monkey.test.ts', 'standin/monkey/payOnce.test.ts', '--silent=true']);
