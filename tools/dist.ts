import { copyFileSync, cpSync } from 'node:fs';
import { build, type Rolldown } from 'vite';

/** Builds the client with all that it needs, for any static file server. `options` are for tests, which look inside. */
export async function buildDist(folder = 'dist', options: Rolldown.InputOptions & { output?: Rolldown.OutputOptions } = {}): Promise<string> {
  await build({ logLevel: 'error', build: { outDir: folder, emptyOutDir: true, rolldownOptions: options } });
  cpSync('.cache/pack/resource', `${folder}/resource`, { recursive: true });
  copyFileSync('src/page/config.js', `${folder}/config.js`);
  // the licences of the pictures and the font ask that players get it too
  copyFileSync('NOTICE', `${folder}/NOTICE.txt`);
  return folder;
}
