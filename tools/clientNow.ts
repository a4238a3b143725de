import { createHash } from 'node:crypto';
import { existsSync, readdirSync, rmSync, statSync, utimesSync } from 'node:fs';
import { buildClient } from '../e2e/client.ts';
import { alone } from './pack/alone.ts';
import { packStamp } from './pack/build.ts';
import { listFiles, stampOf } from './pack/files.ts';

const KEPT = '.cache/hand';
/** So many versions may be played at once. */
const VERSIONS = 5;

/** The folder of a client of the sources as they are now. It is built once, and those who play an older one keep theirs. */
export const clientNow = () => alone(`${KEPT}.pid`, async () => {
  const stamp = createHash('sha1').update([packStamp(), ...listFiles('e2e').map(stampOf)].join('\n')).digest('hex').slice(0, 12);
  const folder = `${KEPT}/${stamp}`;
  // it comes last
  if (!existsSync(`${folder}/config.js`)) await buildClient(folder);
  utimesSync(folder, new Date(), new Date());
  const old = readdirSync(KEPT).map((name) => `${KEPT}/${name}`).sort((one, other) => statSync(other).mtimeMs - statSync(one).mtimeMs).slice(VERSIONS);
  for (const one of old) rmSync(one, { recursive: true, force: true });
  return folder;
});
