// npm run overlaps -- 720x1560: opens every window and names texts that run out of their places, cross others or are too small.
import { run } from './setup.mjs';

const sizes = process.argv.slice(2);
process.env.OVERLAPS = (sizes.length ? sizes : ['720x1280', '720x1560', '1024x1366']).join(' ');
run('npx', ['vitest', 'run', 'standin/monkey/overlaps.test.ts', '--silent=false']);
