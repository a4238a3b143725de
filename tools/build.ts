import { packIfStale } from './pack/build.ts';
import { buildDist } from './dist.ts';

/** npm run build */
const faults = await packIfStale();
for (const fault of faults) console.error(fault);
if (faults.length) process.exit(1);
console.log('Building the client ...');
console.log(`The game lies in ${await buildDist()}/. PUBLISHING.md tells what to do with it.`);
