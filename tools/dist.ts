import { copyFileSync, cpSync, existsSync, rmSync } from 'node:fs';
import { build, type Rolldown } from 'vite';

/**
 * Builds the client with all that it needs, for any static file server. What an operator has put into the folder stays,
 * his settings first of all. `options` are for tests, which look inside.
 */
export async function buildDist(folder = 'dist', options: Rolldown.InputOptions & { output?: Rolldown.OutputOptions } = {}): Promise<string> {
  for (const part of ['assets', 'resource']) rmSync(`${folder}/${part}`, { recursive: true, force: true });
  await build({ logLevel: 'error', build: { outDir: folder, emptyOutDir: false, rolldownOptions: options } });
  cpSync('.cache/pack/resource', `${folder}/resource`, { recursive: true });
  if (!existsSync(`${folder}/config.js`)) copyFileSync('src/page/config.js', `${folder}/config.js`);
  // the licences of the pictures and the font ask that players get it too
  copyFileSync('NOTICE', `${folder}/NOTICE.txt`);
  return folder;
}
