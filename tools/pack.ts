import { existsSync, readFileSync } from 'node:fs';
import { packIfStale, packStamp } from './pack/build.ts';
import { downloadSizes } from './pack/download.ts';
import { writeWhole } from './pack/files.ts';
import { findWaits } from './pack/weight.ts';

/** Of all that players download, in MB. */
const LIMIT = 16.3;
/** Until the first scene: with the calls to the account server that makes sixty. */
const FILES = 43;
const WAITS = '.cache/waits.json';

/** npm run pack [-- --keep-going]: with it, faults of the sources are named but do not fail the run, and nothing is weighed. */
const start = performance.now();
const faults = await packIfStale();
const keepsGoing = process.argv.includes('--keep-going');
for (const fault of faults) console.error(fault);
if (faults.length) console.error(`Resource pack: ${faults.length} faults. What is sound is in the pack.`);
else console.log(`Resource pack: ${Math.round(performance.now() - start)} ms`);
if (!keepsGoing && !faults.length) faults.push(...await weigh());
process.exit(faults.length && !keepsGoing ? 1 : 0);

/** Tells what players wait for, and what is too much of it. */
async function weigh(): Promise<string[]> {
  const sizes = [...downloadSizes()];
  const megabytes = (size: number) => (size / 1e6).toFixed(2);
  const total = sizes.reduce((sum, [, size]) => sum + size, 0);
  const waits = await waitsNow();
  const [login, scene, ...windows] = waits;
  const slowest = windows.reduce((most, wait) => (wait.kilobytes > most.kilobytes ? wait : most));
  const told = [login, scene, slowest].map(({ name, kilobytes }) => `${kilobytes} kB ${name}`).join(', ');
  console.log(`Players download ${told}; ${megabytes(total)} MB in all: ${sizes.map(([kind, size]) => `${kind} ${megabytes(size)}`).join(', ')}`);
  const tooMuch = waits.filter(({ kilobytes, limit }) => kilobytes > limit)
    .map(({ name, kilobytes, limit, largest }) => `${kilobytes} kB ${name}, ${limit} at most: ${largest.join(', ')}`);
  if (scene.files > FILES) tooMuch.push(`${scene.files} files ${scene.name}, ${FILES} at most: put small ones into a sheet`);
  if (total > LIMIT * 1e6) tooMuch.push(`${megabytes(total)} MB in all, ${LIMIT} at most`);
  for (const line of tooMuch) console.error(line);
  return tooMuch;
}

/** Building the client takes seconds: as long as nothing has changed, the last figures hold. */
async function waitsNow(): ReturnType<typeof findWaits> {
  const stamp = packStamp();
  const known = existsSync(WAITS) ? JSON.parse(readFileSync(WAITS, 'utf8')) : {};
  if (known.stamp === stamp) return known.waits;
  const waits = await findWaits();
  writeWhole(WAITS, JSON.stringify({ stamp, waits }));
  return waits;
}
