import { packIfStale } from './pack/build.ts';
import { downloadSizes } from './pack/download.ts';

/** Of all that players download, in MB. */
const LIMIT = 10;

/** npm run pack [-- --keep-going]: with it, faults of the sources are named but do not fail the run. */
const start = performance.now();
const faults = await packIfStale();
for (const fault of faults) console.error(fault);
if (faults.length) console.error(`Resource pack: ${faults.length} faults. What is sound is in the pack.`);
else console.log(`Resource pack: ${Math.round(performance.now() - start)} ms`);
const sizes = [...downloadSizes()];
const megabytes = (size: number) => (size / 1e6).toFixed(2);
const total = megabytes(sizes.reduce((sum, [, size]) => sum + size, 0));
console.log(`Players download ${total} MB, ${LIMIT} at most: ${sizes.map(([kind, size]) => `${kind} ${megabytes(size)}`).join(', ')}`);
process.exit(faults.length && !process.argv.includes('--keep-going') ? 1 : 0);
