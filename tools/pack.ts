import { packIfStale } from './pack/build.ts';

/** npm run pack [-- --keep-going]: with it, faults of the sources are named but do not fail the run. */
const start = performance.now();
const faults = await packIfStale();
for (const fault of faults) console.error(fault);
if (faults.length) console.error(`Resource pack: ${faults.length} faults. What is sound is in the pack.`);
else console.log(`Resource pack: ${Math.round(performance.now() - start)} ms`);
process.exit(faults.length && !process.argv.includes('--keep-going') ? 1 : 0);
