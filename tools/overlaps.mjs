// npm run overlaps -- 720x1560 --part 2/5: opens every window and names texts that run out of their places, cross others or are too small.
import { parseArgs } from 'node:util';
import { run } from './setup.mjs';

const { values: { part }, positionals: sizes } = parseArgs({ allowPositionals: true, options: { part: { type: 'string', default: '1/1' } } });
process.env.OVERLAPS_PART = part;
process.env.OVERLAPS = (sizes.length ? sizes : ['720x1280', '720x1560', '1024x1366']).join(' ');
run('npx', ['vitest', 'run', 'standin/monkey/overlaps.test.ts', '--silent=false']);
